// Draws every kind of quad: shapes from the distance to their edge, letters from the atlas, pictures. What the fields
// hold is told in Quad.cs. Colours are blended as they are on screen, multiplied by their alpha.

const int Box = 0, Polygon = 1, Arc = 2, Dashes = 3, Glyph = 4;
const int Along = 0, Around = 1, Rays = 2, Bands = 3, Picture = 4;
const float Pi = 3.14159265;
const uint NoCell = 1023u;

in vec2 point, pixel;
flat in vec2 extent;
flat in vec4 corners, edge, flow, stops, extra;
flat in uvec4 colors, codes;

uniform sampler2D pictures[8];
uniform sampler2DArray glyphs;
uniform samplerBuffer facts;
uniform vec4 atlas; // points along a cell's side, the value on the outline, steps for a point

out vec4 result;

float unit; // how much of the graphic's length a pixel covers

float inside(float distance) { return clamp(0.5 - distance / unit, 0.0, 1.0); }

vec4 color(uint bytes)
{
    vec4 c = vec4(bytes & 255u, bytes >> 8 & 255u, bytes >> 16 & 255u, bytes >> 24) / 255.0;
    return vec4(c.rgb * c.a, c.a);
}

vec4 over(vec4 top, vec4 below) { return top + below * (1.0 - top.a); }

// Distances to the edge of a form, less than 0 inside.

float box(vec2 p, vec2 size, vec4 radii)
{
    float radius = p.x < 0.0 ? (p.y > 0.0 ? radii.x : radii.w) : (p.y > 0.0 ? radii.y : radii.z);
    vec2 q = abs(p) - size + radius;
    return min(max(q.x, q.y), 0.0) + length(max(q, 0.0)) - radius;
}

float polygon(vec2 p, vec3 corners)
{
    int first = int(corners.x), count = int(corners.y);
    vec2 last = texelFetch(facts, first + count - 1).xy;
    float nearest = dot(p - last, p - last), side = 1.0;
    for (int i = 0; i < count; i++)
    {
        vec2 here = texelFetch(facts, first + i).xy;
        vec2 line = last - here, to = p - here;
        vec2 gap = to - line * clamp(dot(to, line) / dot(line, line), 0.0, 1.0);
        nearest = min(nearest, dot(gap, gap));
        bvec3 crossed = bvec3(p.y >= here.y, p.y < last.y, line.x * to.y > line.y * to.x);
        if (all(crossed) || !any(crossed)) side = -side;
        last = here;
    }
    return side * sqrt(nearest) - corners.z;
}

float arc(vec2 p)
{
    vec2 middle = vec2(sin(corners.z), cos(corners.z)), end = vec2(sin(corners.w), cos(corners.w));
    p = vec2(abs(middle.y * p.x - middle.x * p.y), dot(middle, p));
    float line = end.y * p.x > end.x * p.y ? length(p - end * corners.x) : abs(length(p) - corners.x);
    return line - corners.y;
}

float dashes(vec2 p)
{
    float radius = corners.x;
    vec2 straight = extent - radius, q = abs(p) - straight;
    float along = q.x > 0.0 && q.y > 0.0 ? straight.x + radius * atan(q.x, q.y)
        : q.y > q.x ? abs(p.x)
        : straight.x + radius * Pi / 2.0 + straight.y - abs(p.y);
    float fromDash = abs(fract(along / corners.w + 0.5) - 0.5) * corners.w;
    vec2 d = vec2(fromDash - corners.z / 2.0, abs(box(p, extent, vec4(radius))) - corners.y) + corners.y * 0.7;
    return min(max(d.x, d.y), 0.0) + length(max(d, 0.0)) - corners.y * 0.7;
}

float form(vec2 p)
{
    switch (int(codes.y & 255u))
    {
        case Polygon: return polygon(p, corners.xyz);
        case Arc: return arc(p);
        case Dashes: return dashes(p);
        default: return box(p, extent, corners);
    }
}

/// How much of the pixel lies in the form, less the copy that is cut out.
float coverage()
{
    float distance = form(point) - edge.x;
    float covered = edge.y > 0.0 ? 1.0 / (1.0 + exp(1.702 * distance / edge.y)) : inside(distance);
    return edge.w < -1e5 ? covered : covered * (1.0 - inside(form(point - vec2(0.0, edge.z)) - edge.w));
}

// Paints.

vec4 gradient(float at)
{
    vec4 c = color(colors.x);
    c = mix(c, color(colors.y), clamp(at / max(stops.x, 1e-4), 0.0, 1.0));
    c = mix(c, color(colors.z), clamp((at - stops.x) / max(stops.y - stops.x, 1e-4), 0.0, 1.0));
    c = mix(c, color(colors.w), clamp((at - stops.y) / max(stops.z - stops.y, 1e-4), 0.0, 1.0));
    return mix(c, color(codes.x), clamp((at - stops.z) / max(stops.w - stops.z, 1e-4), 0.0, 1.0));
}

/// How much of a turn of a fan with some blades lies on a blade; each is as wide as the gap beside it.
float fan(vec2 p, float blades, float turn)
{
    float side = abs(fract(atan(p.x, p.y) / (2.0 * Pi) * blades + turn) - 0.5) - 0.25;
    return inside(side / blades * 2.0 * Pi * length(p));
}

float band(float x, vec2 ends) { return min(inside(ends.x - x), inside(x - ends.y)); }

/// Reads a picture, and never what lies beside its part of the texture.
vec4 read(sampler2D from, vec2 at, vec2 dx, vec2 dy)
{
    vec2 margin = 0.5 * max(1.0 / vec2(textureSize(from, 0)), abs(dx) + abs(dy));
    vec2 low = min(flow.xy, flow.zw), high = max(flow.xy, flow.zw), middle = (low + high) / 2.0;
    return textureGrad(from, clamp(at, min(low + margin, middle), max(high - margin, middle)), dx, dy);
}

vec4 picture(vec2 at)
{
    vec2 dx = dFdx(at) * 0.7, dy = dFdy(at) * 0.7; // a little sharper than the mipmaps would have it
    switch (int(codes.y >> 16))
    {
        case 0: return read(pictures[0], at, dx, dy);
        case 1: return read(pictures[1], at, dx, dy);
        case 2: return read(pictures[2], at, dx, dy);
        case 3: return read(pictures[3], at, dx, dy);
        case 4: return read(pictures[4], at, dx, dy);
        case 5: return read(pictures[5], at, dx, dy);
        case 6: return read(pictures[6], at, dx, dy);
        default: return read(pictures[7], at, dx, dy);
    }
}

/// Where a stretched picture is read whose borders keep their size. Low and high are the ends along one axis.
float slice(float p, float size, float low, float high, vec2 borders, float perUnit)
{
    float direction = sign(high - low), from = p + size, to = size - p;
    if (from < borders.x) return low + direction * from * perUnit;
    if (to < borders.y) return high - direction * to * perUnit;
    vec2 inner = vec2(low, high) + vec2(direction, -direction) * borders * perUnit;
    return mix(inner.x, inner.y, (from - borders.x) / max(2.0 * size - borders.x - borders.y, 1e-4));
}

vec4 sprite(vec2 p)
{
    vec4 c = picture(vec2(slice(p.x, extent.x, flow.x, flow.z, stops.xz, extra.z),
        slice(p.y, extent.y, flow.w, flow.y, stops.yw, extra.w)));
    c.rgb = mix(c.rgb, vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), extra.y);
    vec4 cover = color(colors.y);
    c.rgb = cover.rgb * c.a + c.rgb * (1.0 - cover.a);
    return c * color(colors.x);
}

vec4 paint()
{
    switch (int(codes.y >> 8 & 255u))
    {
        case Around: return gradient(length((point - flow.xy) * flow.zw));
        case Rays:
            return gradient(length((point - flow.xy) * flow.zw)) * fan(point - flow.xy, extra.x, extra.y);
        case Bands:
            float x = point.x - point.y * stops.z;
            return color(colors.x) * (band(x, flow.xy) + band(x, flow.zw) + band(x, stops.xy));
        case Picture: return sprite(point);
        default: return gradient(dot(flow.xyz, vec3(point, 1.0)));
    }
}

// Letters.

/// How far a point lies outside a glyph's outline.
float outside(uint cell, vec2 p, float scale)
{
    if (cell == NoCell) return 1e5;
    float value = textureLod(glyphs, vec3(p * scale / atlas.x + 0.5, cell), 0.0).r * 255.0;
    return (atlas.y - value) / (atlas.z * scale) - edge.x;
}

vec4 glyph()
{
    uint own = codes.w & NoCell, left = codes.w >> 10 & NoCell, right = codes.w >> 20 & NoCell;
    vec4 fill = mix(color(colors.x), color(colors.y), clamp(flow.y * point.y + flow.z, 0.0, 1.0));
    float distance = outside(own, point, stops.x);
    float reach = edge.y + edge.z;
    if (reach <= 0.0 && edge.w <= 0.0) return fill * inside(distance);

    vec2 drop = vec2(0.0, edge.w), sink = vec2(0.0, extra.x);
    float shadow = edge.w > 0.0 ? outside(own, point + drop, stops.x) : 1e5;
    float thick = extra.x > 0.0 ? outside(own, point + sink, stops.x) : 1e5;
    float mine = min(distance, shadow) - 1e-3 * unit;
    for (int i = 0; i < 2; i++)
    {
        uint cell = i == 0 ? left : right;
        vec2 p = point - (i == 0 ? corners.xy : corners.zw);
        float scale = i == 0 ? stops.y : stops.z;
        float d = outside(cell, p, scale), s = edge.w > 0.0 ? outside(cell, p + drop, scale) : 1e5;
        if (min(d, s) < mine) return vec4(0.0); // the neighbour draws this pixel
        distance = min(distance, d);
        shadow = min(shadow, s);
        if (extra.x > 0.0) thick = min(thick, outside(cell, p + sink, scale));
    }
    vec4 c = fill * inside(distance);
    if (edge.y > 0.0) c = over(c, color(colors.z) * inside(min(distance, thick) - edge.y));
    if (edge.z > 0.0) c = over(c, color(colors.w) * inside(distance - reach));
    return over(c, color(codes.x) * inside(shadow - reach));
}

/// How much of the pixel all clips let through.
float clipped()
{
    float shown = 1.0, pixels = abs(determinant(mat2(dFdx(pixel), dFdy(pixel))));
    for (int clip = int(codes.z); clip >= 0;)
    {
        vec4 back = texelFetch(facts, clip), place = texelFetch(facts, clip + 1);
        vec4 radii = texelFetch(facts, clip + 2), kind = texelFetch(facts, clip + 3);
        vec2 p = back.xy * pixel.x + back.zw * pixel.y + place.xy;
        float distance = box(p, place.zw, radii);
        unit = sqrt(max(pixels * abs(back.x * back.w - back.y * back.z), 1e-12));
        shown *= inside(distance * kind.y);
        clip = int(kind.x);
    }
    return shown;
}

void main()
{
    unit = sqrt(max(abs(determinant(mat2(dFdx(point), dFdy(point)))), 1e-12));
    vec4 c;
    if (int(codes.y & 255u) == Glyph) c = glyph();
    else
    {
        c = paint() * coverage();
        if (extra.x < 1.0 && int(codes.y >> 8 & 255u) == Picture)
        {
            // Only a part of the turn, clockwise from the top.
            float turn = fract(atan(point.x, point.y) / (2.0 * Pi)), round = 2.0 * Pi * length(point);
            c *= min(inside((turn - extra.x) * round), extra.x > 0.5 ? 1.0 : inside(-turn * round));
        }
    }
    c *= clipped();
    // Breaks up the steps of long gradients.
    float noise = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))) - 0.5;
    result = vec4(c.rgb + noise / 255.0 * c.a, c.a);
}
