{ "name": "Nimbrel Works/Unlit/PartilesAlphaBlended" }

vec4 paint(vec2 uv, vec4 color) {
    return texture(_MainTex, uv) * color;
}
