{
    "name": "Nimbrel Works/Unlit/ColorFilterShader",
    "properties": { "_TintColor": [1, 1, 1, 1], "_IsOutline": 0 }
}

// An outline is the whole shape in the tint's colour.
vec4 paint(vec2 uv, vec4 color) {
    vec4 pixel = texture(_MainTex, uv) * color;
    return vec4(mix(pixel.rgb, vec3(1.0), _IsOutline), pixel.a) * _TintColor;
}
