{
    "name": "Nimbrel Works/Unlit/TextureTilingAlphaMap",
    "properties": {
        "_NormalMap": "flat",
        "_Repeat1": [1, 1],
        "_Speed1": [0, -0.2],
        "_NormalDisplacement1": 0.08,
        "_NormalSpeed": 0.05,
        "_Alpha": 0.8,
        "_MyZTest": 2,
        "_AlphaMap": "white",
        "_AlphaRepeat": [1, 1]
    }
}

vec4 paint(vec2 uv, vec4 color) {
    vec2 bend = ripples(_NormalMap, uv, _NormalSpeed) * _NormalDisplacement1;
    vec4 pixel = texture(_MainTex, uv * _Repeat1 + travelled(_Speed1) + bend) * color;
    return vec4(pixel.rgb, pixel.a * opacity(_AlphaMap, uv * _AlphaRepeat));
}
