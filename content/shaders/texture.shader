{
    "name": "Nimbrel Works/Unlit/Texture",
    "queue": 2000,
    "properties": { "_MyZWrite": 1 }
}

vec4 paint(vec2 uv, vec4 color) {
    return vec4(texture(_MainTex, uv).rgb * color.rgb, 1.0);
}
