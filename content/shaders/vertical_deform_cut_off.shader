{
    "name": "Nimbrel Works/Unlit/VerticalDeformCutoff",
    "properties": { "_DeformFactor": 1, "_ObjectHeight": 1, "_Raised": 0, "_MyZTest": 2, "_MyZWrite": 1 },
    "moves": 1
}

vec3 place(vec3 position, float height) {
    return position + vec3(0.0, (height + _Raised) * (_DeformFactor - 1.0), 0.0);
}

vec4 paint(vec2 uv, vec4 color) {
    vec4 pixel = texture(_MainTex, uv) * color;
    return vec4(pixel.rgb, step(0.5, pixel.a));
}
