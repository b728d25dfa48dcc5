// Painted wooden toys in warm morning light. Alpha is opacity where the surface is seen through, and otherwise how much
// it shines by itself, which the bloom reads; a picture that is cut out gets opacity everywhere.
uniform sampler2D mainTexture;
uniform sampler2D noiseTexture;
uniform bool isPicture; // and no palette, whose alpha says how little a colour shines by itself
uniform sampler2DShadow shadowMap;

in vec3 worldPosition;
in vec3 worldNormal;
in vec2 textureUv;
in vec2 plainUv;
in vec4 vertexColor;
flat in vec4 tint, emission, light, edge;

out vec4 result;

float sunlight(vec3 n) {
    if (sunDirection.w <= 0) return 1.;
    vec3 p = (toShadow * vec4(worldPosition + n * .04, 1)).xyz;
    if (any(greaterThan(abs(p - .5), vec3(.5)))) return 1.;
    float lit = 0, step = sunDirection.w * (LOOKS > 3 ? .5 : .7); // further apart, few looks would show as steps
    for (int i = 0; i < LOOKS; i++)
        for (int j = 0; j < LOOKS; j++)
            lit += texture(shadowMap, p + vec3(vec2(i, j) - (LOOKS - 1) / 2., 0) * step);
    return lit / (LOOKS * LOOKS);
}

void main() {
    vec4 texel = texture(mainTexture, textureUv);
#ifndef LIT
    if (isPicture) texel.rgb /= max(texel.a, .001); // they come multiplied by their alpha
    else texel.a = 1;
#endif
    vec3 own = toLinear(texel.rgb) * tint.rgb;
    float opacity = tint.a;
    float shine = 0;
    vec3 c = own * vertexColor.rgb;

#ifdef LIT
    vec3 n = normalize(gl_FrontFacing ? worldNormal : -worldNormal);
    vec3 v = normalize(eye.xyz - worldPosition), L = sunDirection.xyz;
    float up = n.y * .5 + .5, facing = max(dot(n, v), 0), lit = sunlight(n);
    vec3 around = sun.rgb * max(dot(n, L), 0) * lit + mix(ground.rgb, sky.rgb, up);
    for (int i = 0; i < LAMPS; i++) {
        vec3 way = lampPlaces[i].xyz - worldPosition;
        float near = max(0, 1 - dot(way, way) / (lampPlaces[i].w * lampPlaces[i].w));
        around += lampColors[i].rgb * near * near * (max(dot(n, normalize(way)), 0) * .8 + .2);
    }
    c *= around;
    c += rim.rgb * light.x * up * pow(1 - facing, 3);
    c += sun.rgb * light.y * rim.w * lit * pow(max(dot(n, normalize(v + L)), 0), 28);
    shine = 1 - texel.a;
    c = mix(own * 1.15, c, texel.a);
    if (light.z > 0) opacity *= .85 * smoothstep(.1, .75, facing);
#else
    opacity *= texel.a * vertexColor.a;
#endif

#ifdef DISSOLVE
    float grown = (eye.w - light.w) / .3;
    float noise = texture(noiseTexture, plainUv * 3 + worldPosition.xz * .35 + worldPosition.y * .21).r;
    float ahead = grown * 1.3 - noise;
    if (ahead < 0) discard;
    float burn = 1 - smoothstep(0, max(edge.w * .35, .001), ahead);
    c = mix(c, edge.rgb, burn);
    shine = max(shine, burn);
#endif

#ifdef RIPPLE
    float age = (eye.w - light.w) / .6, way = distance(worldPosition, edge.xyz);
    float front = way - age * 4;
    opacity *= smoothstep(-1.6, 0, front) * (1 - smoothstep(0, .15, front)) * (.6 + .4 * cos(front * 16)) * (1 - age);
#endif

    c += emission.rgb;
    shine = max(shine, min(1, dot(emission.rgb, vec3(.33))));
    c = mix(c, vec3(dot(c, vec3(.2126, .7152, .0722))), emission.w);
#ifdef OPAQUE
    result = vec4(c, ground.w > 0 ? 1 : shine);
#else
    result = vec4(c, opacity);
#endif
}
