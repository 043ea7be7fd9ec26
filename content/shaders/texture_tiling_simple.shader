{
    "name": "Nimbrel Works/Unlit/TextureTilingSimple",
    "properties": {
        "_NormalMap": "flat",
        "_Repeat1": [1, 1],
        "_Speed1": [0, 0],
        "_NormalDisplacement1": 0,
        "_NormalSpeed": 0,
        "_MyZTest": 2
    }
}

vec4 paint(vec2 uv, vec4 color) {
    vec2 bend = ripples(_NormalMap, uv, _NormalSpeed) * _NormalDisplacement1;
    return texture(_MainTex, uv * _Repeat1 + travelled(_Speed1) + bend) * color;
}
