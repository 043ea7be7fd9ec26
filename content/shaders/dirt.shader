{
    "name": "Nimbrel Works/Unlit/Dirt",
    "properties": { "_Mask": "white", "_RepeatX": 1.2, "_RepeatY": 1.2, "_MySrcMode": 1, "_MyZTest": 2 }
}

vec4 paint(vec2 uv, vec4 color) {
    vec4 dirt = texture(_MainTex, uv * vec2(_RepeatX, _RepeatY)) * color;
    return vec4(dirt.rgb, dirt.a * opacity(_Mask, uv));
}
