{ "name": "Nimbrel Works/Unlit/ImageBlackFilter" }

vec4 paint(vec2 uv, vec4 color) {
    return vec4(vec3(0.0), texture(_MainTex, uv).a * color.a);
}
