{ "name": "Nimbrel Works/Unlit/ImageGreyFilter" }

vec4 paint(vec2 uv, vec4 color) {
    vec4 pixel = texture(_MainTex, uv) * color;
    return vec4(vec3(dot(pixel.rgb, vec3(0.299, 0.587, 0.114))), pixel.a);
}
