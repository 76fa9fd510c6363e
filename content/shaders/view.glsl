// What everything in a camera's picture may ask for. Included above "#vertex".
#keywords FINISHED
uniform mat4 toView;       // from the world
uniform vec4 eye;          // w: 1 for a perspective view
uniform vec4 viewForward;
uniform vec4 pictureSize;  // in pixels, and the size of one
uniform float time;
uniform vec4 lightAbove;   // light from everywhere, as it falls on what looks up,
uniform vec4 lightAside;   // to the side
uniform vec4 lightBelow;   // and down
uniform vec4 fogColour;    // w: 0 none, 1 linear, 2 exponential
uniform vec4 fogRange;     // start, 1 / length, density

uniform highp sampler2D numbers; // places of things, bones and lamps; see DrawNumbers

vec4 NumberAt(int at) { return texelFetch(numbers, ivec2(at & 1023, at >> 10), 0); }

// Of length 1, or nothing where there is no direction.
vec3 Unit(vec3 v) { return v * inversesqrt(max(dot(v, v), 1e-20)); }

vec3 ToEye(vec3 place) { return eye.w > 0.5 ? normalize(eye.xyz - place) : -viewForward.xyz; }

// Colours are given as people see them, light adds up in equal steps.
vec3 ToLight(vec3 c) { return c * (c * (c * 0.305306011 + 0.682171111) + 0.012522878); }
