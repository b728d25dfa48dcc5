uniform mat4 toWorld;
uniform vec4 top, horizon, bottom;
uniform sampler2D picture;
uniform float pictureShare;

in vec2 place;
out vec4 result;

void main() {
    vec4 far = toWorld * vec4(place * 2 - 1, 1, 1);
    vec3 way = normalize(far.xyz / far.w - eye.xyz);
    vec3 c = mix(horizon.rgb, way.y > 0 ? top.rgb : bottom.rgb, pow(abs(way.y), .6));
    vec2 around = vec2(atan(way.x, way.z) / 6.2831853 + .5, acos(clamp(way.y, -1, 1)) / 3.1415927);
    result = vec4(mix(c, toLinear(texture(picture, around).rgb), pictureShare), 0);
}
