{
    "name": "Nimbrel Works/Unlit/CutOffShader",
    "queue": 2450,
    "properties": { "_MyZWrite": 1 }
}

vec4 paint(vec2 uv, vec4 color) {
    vec4 pixel = texture(_MainTex, uv) * color;
    return vec4(pixel.rgb, step(0.5, pixel.a));
}
