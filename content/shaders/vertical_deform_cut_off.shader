{
    "name": "Nimbrel Works/Unlit/VerticalDeformCutoff",
    "properties": { "_DeformFactor": 1, "_ObjectHeight": 1, "_MyZWrite": 1 },
    "moves": 1
}

vec3 place(vec3 position, float height) {
    return position + vec3(0.0, height * (_DeformFactor - 1.0), 0.0);
}

vec4 paint(vec2 uv, vec4 color) {
    vec4 pixel = texture(_MainTex, uv) * color;
    return vec4(pixel.rgb, step(0.5, pixel.a));
}
