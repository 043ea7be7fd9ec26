{
    "name": "Nimbrel Works/Unlit/Water",
    "properties": {
        "_NormalMap": "flat",
        "_Repeat1": [1, 1],
        "_Speed1": [0, 0],
        "_NormalDisplacement1": 0,
        "_Repeat2": [1, 1],
        "_Speed2": [0, 0],
        "_NormalDisplacement2": 0,
        "_NormalSpeed": 0,
        "_MyZTest": 2
    }
}

vec4 paint(vec2 uv, vec4 color) {
    vec2 bend = ripples(_NormalMap, uv, _NormalSpeed);
    vec4 low = texture(_MainTex, uv * _Repeat1 + travelled(_Speed1) + bend * _NormalDisplacement1);
    vec4 high = texture(_MainTex, uv * _Repeat2 + travelled(_Speed2) + bend * _NormalDisplacement2);
    return mix(low, high, 0.5) * color;
}
