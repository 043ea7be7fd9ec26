{
    "name": "Nimbrel Works/Unlit/RiverWater",
    "properties": {
        "_NormalMap": "flat",
        "_Repeat1": [1, 1],
        "_Speed1": [0, 0],
        "_NormalDisplacement1": 0,
        "_Repeat2": [1, 1],
        "_Speed2": [0, 0],
        "_NormalDisplacement2": 0,
        "_SpeedsFactor": 1,
        "_NormalSpeed": 0,
        "_AlphaMap": "white",
        "_AlphaRepeat": [1, 1]
    }
}

// Two layers of foam that drift apart; where both are bright, the crest of a wave shows.
vec4 paint(vec2 uv, vec4 color) {
    vec2 bend = ripples(_NormalMap, uv, _NormalSpeed);
    vec2 way1 = travelled(_Speed1 * _SpeedsFactor), way2 = travelled(_Speed2 * _SpeedsFactor);
    vec4 low = texture(_MainTex, uv * _Repeat1 + way1 + bend * _NormalDisplacement1);
    vec4 high = texture(_MainTex, uv * _Repeat2 + way2 + bend * _NormalDisplacement2);
    vec4 foam = mix(low, high, 0.5) * color;
    return vec4(foam.rgb, foam.a * opacity(_AlphaMap, uv * _AlphaRepeat));
}
