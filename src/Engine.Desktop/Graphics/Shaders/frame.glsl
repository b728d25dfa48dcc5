#version 330 core

layout(std140) uniform Frame {
    mat4 toClip;
    mat4 toShadow;
    vec4 eye;           // its place, and the seconds since the level began
    vec4 sunDirection;  // towards the sun, and the softness of shadows in shares of their map
    vec4 sun;
    vec4 sky;           // ambient light from above
    vec4 ground;        // and from below; whether only what is covered shows
    vec4 rim;
    vec4 lampPlaces[4]; // with their ranges
    vec4 lampColors[4];
};

vec3 toLinear(vec3 c) {
    return mix(c / 12.92, pow((c + .055) / 1.055, vec3(2.4)), step(.04045, c));
}
