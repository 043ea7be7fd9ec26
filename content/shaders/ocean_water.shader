{
    "name": "Nimbrel Works/Unlit/OceanWater",
    "properties": {
        "_Alpha": 0.7,
        "_Speed1": [0.04, -0.1],
        "_NormalMap": "flat",
        "_AlphaMap": "white"
    }
}

// Two sets of ripples cross each other. They bend the picture of the water, and where both lean the same
// way, the sun glitters. The alpha map only thins the water out a little: the sea has no holes.
vec4 paint(vec2 uv, vec4 color) {
    vec2 way = travelled(_Speed1 * 0.5);
    vec2 ripple = texture(_NormalMap, uv + way).xy + texture(_NormalMap, uv * 2.0 - way.yx).xy - 1.0;
    vec3 water = texture(_MainTex, uv * 0.5 + ripple * 0.06).rgb * color.rgb;
    float glitter = smoothstep(0.2, 0.45, ripple.x + ripple.y);
    water = water * (1.0 + 0.25 * ripple.y) + 0.35 * glitter;
    float thickness = mix(0.75, 1.0, opacity(_AlphaMap, uv * 0.5 + way));
    return vec4(water, color.a * thickness);
}
