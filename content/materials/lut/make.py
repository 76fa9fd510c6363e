"""Writes the colour lookups: python3 make.py. Each is 16 squares side by side: red grows to the right in
each, green downwards, and blue from one to the next."""
import pathlib
import struct
import zlib

SIDE = 16


def mix(a, b, part):
    return a + (b - a) * part


def keepsake(r, g, b):  # a print that lay in the sun: soft blacks, warm lights, quiet greens
    grey = 0.3 * r + 0.6 * g + 0.1 * b
    r, g, b = (mix(grey, c, 0.82) for c in (r, g, b))
    return mix(0.07, 1.0, r), mix(0.05, 0.97, g), mix(0.10, 0.88, b)


def moonlit(r, g, b):  # blue shadows, lamps stay warm
    grey = 0.3 * r + 0.6 * g + 0.1 * b
    dark = (1 - grey) ** 2 * 0.5
    return mix(r, 0.55 * grey, dark), mix(g, 0.75 * grey, dark), mix(b, min(1, 1.35 * grey + 0.05), dark)


def write(name, change):
    rows = b""
    for green in range(SIDE):
        rows += b"\0"
        for blue in range(SIDE):
            for red in range(SIDE):
                colour = change(*(c / (SIDE - 1) for c in (red, green, blue)))
                rows += bytes(round(255 * min(max(c, 0), 1)) for c in colour)

    def part(kind, data):
        return struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))

    header = struct.pack(">IIBBBBB", SIDE * SIDE, SIDE, 8, 2, 0, 0, 0)
    picture = b"\x89PNG\r\n\x1a\n" + part(b"IHDR", header) + part(b"IDAT", zlib.compress(rows, 9)) + part(b"IEND", b"")
    pathlib.Path(__file__).with_name(name + ".png").write_bytes(picture)


for look in (keepsake, moonlit):
    write(look.__name__, look)
