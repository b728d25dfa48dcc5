// Halves a picture (down) or doubles it (up) softly; the first step keeps only what shines by itself.
uniform sampler2D picture;
uniform vec2 pixel;
uniform bool isFirst;
uniform bool isUp;

in vec2 place;
out vec4 result;

vec3 at(vec2 offset) {
    vec4 c = texture(picture, place + offset * pixel);
    return isFirst ? min(c.rgb, vec3(4)) * c.a : c.rgb;
}

void main() {
    float r = isUp ? .5 : 1;
    vec3 c = at(vec2(0)) * 4 + (at(vec2(-r, -r)) + at(vec2(r, -r)) + at(vec2(-r, r)) + at(vec2(r, r)))
        + (isUp ? 2 * (at(vec2(-1, 0)) + at(vec2(1, 0)) + at(vec2(0, -1)) + at(vec2(0, 1))) : vec3(0));
    result = vec4(c / (isUp ? 16 : 8), 1);
}
