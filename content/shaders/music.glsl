// A surface that changes its colour and glows with the music; ShObjectBehaviour tells how much.
#define PAINTED
#define GLOWING
uniform vec4 originalColor = vec4(1, 1, 1, 1); // in silence
uniform vec4 objectiveColor = vec4(1, 1, 1, 1);
uniform float colorIntensity = 0;
uniform vec4 glowColor = vec4(1, 1, 1, 1);
uniform float glowIntensity = 0;
#include surface

vec4 Painted(vec4 picture) {
    return picture * mix(originalColor, objectiveColor, clamp(colorIntensity, 0.0, 1.0));
}
vec3 Emitted() { return ToLight(glowColor.rgb) * tint.rgb * glowIntensity; }
