// From light to the colours of a screen.
uniform sampler2D picture;
uniform sampler2D bloom;
uniform vec4 look; // bloom, vignette, saturation, contrast
uniform vec4 haze;

in vec2 place;
out vec4 result;

void main() {
#ifdef CUT
    vec4 cut = texture(picture, vec2(place.x, 1 - place.y)); // as pictures are stored, from the top
    vec3 c = cut.rgb / max(cut.a, .001);
#else
    vec3 c = texture(picture, place).rgb;
    c += texture(bloom, place).rgb * look.x * (1 - min(c, 1)); // what shines keeps its colour
    float far = distance(place, vec2(0, 1));
    c *= 1 + haze.rgb * exp(-3 * far * far); // it warms colours instead of veiling them
#endif
    vec2 off = place - .5;
    c *= 1 - look.y * smoothstep(.2, .9, dot(off, off) * 2);
    c = max(mix(vec3(dot(c, vec3(.2126, .7152, .0722))), c, look.z), 0);
    c = mix(c * 12.92, 1.055 * pow(c, vec3(1 / 2.4)) - .055, step(.0031308, c));
    c = (c - .5) * look.w + .5;
    float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(.06711056, .00583715)))) - .5;
#ifdef CUT
    result = vec4(c, 1) * cut.a;
#else
    result = vec4(c + grain / 255, 1);
#endif
}
