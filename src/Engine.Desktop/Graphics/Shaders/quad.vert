// Places one corner of a quad. The fields are those of Quad.cs, four numbers at a time.

layout(location = 0) in vec4 axes;
layout(location = 1) in vec4 place;
layout(location = 2) in vec4 reach;
layout(location = 3) in vec4 inCorners;
layout(location = 4) in vec4 inEdge;
layout(location = 5) in vec4 inFlow;
layout(location = 6) in vec4 inStops;
layout(location = 7) in vec4 inExtra;
layout(location = 8) in uvec4 inColors;
layout(location = 9) in uvec4 inCodes;

uniform mat4 pixelsToClip;

out vec2 point, pixel;
flat out vec2 extent;
flat out vec4 corners, edge, flow, stops, extra;
flat out uvec4 colors, codes;

void main()
{
    point = mix(reach.xy, reach.zw, vec2(gl_VertexID & 1, gl_VertexID >> 1));
    pixel = place.xy + axes.xy * point.x + axes.zw * point.y;
    gl_Position = pixelsToClip * vec4(pixel, 0.0, 1.0);
    extent = place.zw;
    corners = inCorners;
    edge = inEdge;
    flow = inFlow;
    stops = inStops;
    extra = inExtra;
    colors = inColors;
    codes = inCodes;
}
