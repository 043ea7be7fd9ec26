{
    "name": "Nimbrel Works/Unlit/VerticalDeformAlpha",
    "properties": { "_DeformFactor": 1, "_ObjectHeight": 1, "_Raised": 0, "_MyZTest": 2 },
    "moves": 1
}

vec3 place(vec3 position, float height) {
    return position + vec3(0.0, (height + _Raised) * (_DeformFactor - 1.0), 0.0);
}

vec4 paint(vec2 uv, vec4 color) {
    return texture(_MainTex, uv) * color;
}
