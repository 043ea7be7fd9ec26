{
    "name": "Nimbrel Works/Unlit/ParticlesAdditive",
    "properties": { "_MyDstMode": 1 }
}

vec4 paint(vec2 uv, vec4 color) {
    return texture(_MainTex, uv) * color;
}
