{
    "name": "Nimbrel Works/Unlit/WindGust",
    "properties": {
        "_Amplitude": 0.07,
        "_Force": 1,
        "_ObjectHeight": 1,
        "_Raised": 0,
        "_DirectionAngle": 45,
        "_CustomTime": 0,
        "_MyZTest": 2
    },
    "moves": 0.25
}

// The top sways by a share of the object's height, the foot stands still. The movement repeats after 8 seconds;
// gusts push "_CustomTime" ahead of the clock. Neighbours sway a little later, so that wind runs over the land.
// The angle counts from x: at 45 degrees the player sees everything lean to the right.
vec3 place(vec3 position, float height) {
    float share = max(height + _Raised, 0.0) / max(_ObjectHeight, 0.01);
    float turn = 6.2831853 * (travelled(vec2(0.125)).x + 0.125 * _CustomTime) - 0.4 * (position.x + position.z);
    float lean = 0.4 + 0.7 * sin(2.0 * turn) + 0.3 * sin(3.0 * turn);
    float angle = radians(_DirectionAngle);
    vec2 sway = vec2(cos(angle), -sin(angle)) * lean * _Force * _Amplitude * _ObjectHeight * share * share;
    return position + vec3(sway.x, 0.0, sway.y);
}

vec4 paint(vec2 uv, vec4 color) {
    return texture(_MainTex, uv) * color;
}
