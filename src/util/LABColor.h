// LABColor: a colour by lightness, from green to red, and from blue to yellow. Equal distances look equally far apart.
#pragma once

struct LABColor {
    explicit LABColor(Colour color); // its opacity doesn't count
    float l = 0, a = 0, b = 0;       // l from 0 to 100
};
