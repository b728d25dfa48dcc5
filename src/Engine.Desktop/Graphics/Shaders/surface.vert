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
#endif
}
