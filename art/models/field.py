"""The field of every arena: calm, flat, the same from both ends.

Everything is told for the half y > 0; the other half is its copy, turned by 180 degrees.
"""
import math

from models.plants import wobble


def to_segment(x, y, a, b):
    (ax, ay), (dx, dy) = a, (b[0] - a[0], b[1] - a[1])
    t = max(0, min(1, ((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy)))
    return math.hypot(x - ax - t * dx, y - ay - t * dy)


def turned(f):
    """The same for both halves."""
    if isinstance(f, tuple):
        return tuple(turned(part) for part in f)
    return lambda x, y: f(x, y) if y >= 0 else f(-x, -y)


class Field:
    """Borders as signed distances, negative inside, and heights.

    `wild` is how uneven the borders are: 1 for what has grown, 0 for what was built. Where ground is captured there is
    no river, and other buildings stand. `rise` is the height outside, by the distance from the field.
    """

    def __init__(self, wild=1, captures=False, rise=lambda out, x, y: min(.5, out * .5)):
        self.wild, self.captures, self.rise = wild, captures, rise
        tower = 5.5, 8 if captures else 9
        lane = [(5.5, 0), tower, (4.6, 11.5), (2.2, 13), (0, 13)]
        self.ways = [*zip(lane, lane[1:]), ((0, 13), (0, 19))]
        self.sites = [((0, 13), 3.15), (tower, 2.15)]  # where buildings stand, and how wide the paving is
        if captures:
            self.ways += [((0, 0), (0, 13)), ((0, 0), (5.5, 0))]
            self.sites.append(((0, 0), 2.15))

    def lane(self, x, y):
        away = min(to_segment(abs(x), y, a, b) for a, b in self.ways)
        return away - 1.25 - self.wild * (.28 * wobble(x, y, .8) + .1 * wobble(x, y, 2.5))

    def site(self, x, y):
        """The distance to the nearest building's paving, and the place as seen from the middle of that."""
        sides = []
        for (mx, my), radius in self.sites:
            dx, dy = abs(x) - mx, y - my
            sides.append((max(abs(dx), abs(dy), (abs(dx) + abs(dy)) * .7071) - radius, dx, dy))
        return min(sides)

    def plaza(self, x, y):
        return self.site(x, y)[0]

    def river(self, x, y):
        return 99 if self.captures else y - 1.5 - .12 * self.wild * wobble(x, y, 1.1)

    def edge(self, x, y):
        return max(abs(x) - 9.0 - .3 * self.wild * wobble(x, y, .5), y - 18.3 - .4 * self.wild * wobble(x, y, .6))

    def height(self, x, y):
        if y < 0:
            x, y = -x, -y
        if self.river(x, y) < .3:
            return -.75 * min(1, max(0, (.25 - self.river(x, y)) / .45))
        out = self.edge(x, y)
        if out > 0:
            return self.rise(out, x, y) * (1 if self.captures else min(1, max(0, y - 1.8)))
        slab = min(1, max(0, -self.plaza(x, y) / .16))
        return .05 * slab - .1 * min(1, max(0, .2 - self.lane(x, y)) / .2) * (1 - slab)

    def free(self, x, y, air=.4):
        """Whether something small may lie there without being in the way."""
        return min(self.lane(x, y), self.plaza(x, y), self.river(x, y)) > air and self.edge(x, y) < -.2

    def colors(self, paving, lawn=(), lanes=(), outside=()):
        """The regions of the ground. `paving`, and the patterns of lawn, lanes and outside, are (colour, f) as well."""
        lane = lambda x, y: max(self.lane(x, y), self.edge(x, y))
        within = lambda border, f: lambda x, y: max(border(x, y), f(x, y))
        inner = lambda x, y: self.plaza(x, y) + .22
        beyond = lambda x, y: -self.edge(x, y)
        found = [("bed", lambda x, y: self.river(x, y) + .05), ("bank", lambda x, y: self.river(x, y) - .26),
                 *((color, within(inner, f)) for color, f in paving), ("pave", inner), ("path_edge", self.plaza),
                 *((color, (lane, f)) for color, f in lanes), ("path", lane),
                 ("grass_dark", lambda x, y: max(self.lane(x, y) - .2, self.edge(x, y))),
                 *((color, within(self.edge, f)) for color, f in lawn), ("grass", self.edge),
                 *((color, within(beyond, f)) for color, f in outside)]
        return [*((color, turned(f)) for color, f in found), ("floor", None)]

    def is_fine(self, x, y):
        """Where small pieces of ground are needed."""
        return self.plaza(x, abs(y)) < .5 and abs(y) > 2 or not self.captures and abs(abs(y) - 1.6) < .5


def waves(field):
    """The paving of painted boards: light and dark in long waves."""
    def f(x, y):
        period = 1.2 if y > 10.9 and abs(x) < 3.6 else .96
        return (abs(((y + .2 * math.sin(x * 2.2)) / period) % 1 - .5) - .26) * period
    return f


def water(field):
    """Foam along the banks, light ripples, a deep middle."""
    shore = turned(field.river)

    def ripple(x, y):
        row = (y + .1 * math.sin(x * 2)) / .55
        return max(abs(row % 1 - .49) * .55 - .04, .5 - math.sin(x * 1.3 + math.floor(row) * 2.4))
    return [
        ("foam", lambda x, y: -(shore(x, y) + .2 + .05 * math.sin(x * 3.1) + .04 * math.sin(x * 7.7 + 1))),
        ("water_light", lambda x, y: -(shore(x, y) + .5 + .12 * math.sin(x * 1.9 + 1) + .06 * math.sin(x * 5.3))),
        ("water_light", turned(ripple)),
        ("water_deep", lambda x, y: shore(x, y) + .95 + .14 * math.sin(x * 1.3)),
        ("water", None),
    ]


def tiles(width, depth, chosen, bond=0):
    """A pattern of slabs: those whose (row, column) is `chosen`. Sizes are whole numbers of half units.

    Every other row is moved by the share `bond` of a slab.
    """
    def f(x, y):
        row = math.floor(y / depth + 1e-6)
        along = x / width + row % 2 * bond
        column = math.floor(along + 1e-6)
        border = min(along - column, column + 1 - along) * width, min(y / depth - row, row + 1 - y / depth) * depth
        return max(0, min(border)) * (-1 if chosen(row, column) else 1)
    return f


def some(share):
    """Slabs by chance."""
    return lambda row, column: math.sin(row * 12.9898 + column * 78.233) * 43758.5453 % 1 < share


def every_other(row, column):
    return (row + column) % 2 == 0
