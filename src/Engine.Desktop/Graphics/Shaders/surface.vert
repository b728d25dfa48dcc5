// One instance is eight texels: three for its place, five for its looks.
uniform samplerBuffer instances;
uniform int first;

layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 color;

out vec3 worldPosition;
out vec3 worldNormal;
out vec2 textureUv;
out vec2 plainUv;
out vec4 vertexColor;
flat out vec4 tint, emission, light, edge;

void main() {
    int start = (first + gl_InstanceID) * 8;
    vec4 x = texelFetch(instances, start), y = texelFetch(instances, start + 1), z = texelFetch(instances, start + 2);
    vec4 place = vec4(position, 1);
    worldPosition = vec3(dot(x, place), dot(y, place), dot(z, place));
#ifdef WIND
    float gust = sin(eye.w * 1.1 - worldPosition.x * .35 - worldPosition.z * .2);
    float flutter = sin(eye.w * 3.7 + worldPosition.x * 2.3 + worldPosition.z * 1.9);
    worldPosition.xz += vec2(.045, .02) * (gust + .35 * flutter) * max(0, worldPosition.y - y.w);
#endif
#ifdef WAVES
    worldPosition += vec3(.09, .05, .07) * sin(eye.w * vec3(.9, 1.3, .7) + worldPosition.zxx * vec3(2.1, 1.7, 1.3));
#endif
    gl_Position = toClip * vec4(worldPosition, 1);
#ifndef SHADOW
    // The cofactors turn normals rightly where scales differ.
    worldNormal = normal * mat3(cross(y.xyz, z.xyz), cross(z.xyz, x.xyz), cross(x.xyz, y.xyz));
    vec4 part = texelFetch(instances, start + 5);
    textureUv = uv * part.xy + part.zw;
    textureUv.y = 1 - textureUv.y;
    plainUv = uv;
    vertexColor = color;
    tint = texelFetch(instances, start + 3);
    emission = texelFetch(instances, start + 4);
    light = texelFetch(instances, start + 6);
    edge = texelFetch(instances, start + 7);
#ifdef RIPPLE
    vec4 middle = vec4(edge.xyz, 1);
    edge.xyz = vec3(dot(x, middle), dot(y, middle), dot(z, middle));
#endif
#endif
}
