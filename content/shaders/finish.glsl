// Turns light into the colours of the screen. Included behind "#fragment".
#keywords GRADED
uniform highp sampler2D grading; // 32 slices of 32 x 32 side by side

vec3 ToScreen(vec3 light) {
    return max(1.055 * pow(max(light, vec3(0)), vec3(0.4166667)) - 0.055, vec3(0));
}

vec3 Finish(vec3 light) {
#ifdef GRADED
    // The table is as fine in the dark as eyes are; see Grading.
    vec3 at = pow(clamp(light / 8.0, 0.0, 1.0), vec3(0.3333333)) * 31.0;
    float slice = min(floor(at.b), 30.0);
    vec2 uv = vec2((at.r + 0.5) / 1024.0, (at.g + 0.5) / 32.0);
    vec3 low = texture(grading, uv + vec2(slice / 32.0, 0)).rgb;
    vec3 high = texture(grading, uv + vec2((slice + 1.0) / 32.0, 0)).rgb;
    return mix(low, high, at.b - slice);
#else
    // A soft end for bright light, and a little more colour.
    float grey = dot(light, vec3(0.2126, 0.7152, 0.0722));
    light = max(mix(vec3(grey), light, 1.06), vec3(0));
    vec3 over = max(light - 0.7, vec3(0));
    return ToScreen(min(light, vec3(0.7)) + 0.3 * (1.0 - exp(-over / 0.3)));
#endif
}

// What a surface gives the picture: light, or colours at once where nothing follows.
vec3 Given(vec3 light) {
#ifdef FINISHED
    return Finish(light);
#else
    return clamp(light, vec3(0), vec3(60000));
#endif
}
