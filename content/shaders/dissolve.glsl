// Leaves out dots of what would hide the person that the camera watches. Included behind "#fragment"; see
// Dissolving.
#keywords DISSOLVED
uniform vec4 watched;   // their middle
uniform vec4 dissolved; // see there

// Of an egg around that person as the camera sees it, and of what is close to the camera.
float Clear(vec3 place) {
    vec3 way = watched.xyz - eye.xyz, from = place - eye.xyz;
    float apart = max(length(way), 0.001);
    way /= apart;
    float along = dot(from, way);
    vec3 aside = (from - way * along) * apart / max(along, 0.05);
    float inFront = clamp((apart - along - 0.6) / 0.3, 0.0, 1.0); // the door of a bus is 1 m away
    aside.y *= aside.y > 0.0 ? 0.5 : 1.0; // whole crowns of trees
    float hides = inFront * (1.0 - smoothstep(0.9, 2.0, length(aside)));
    return max(hides, 1.0 - smoothstep(0.4, 1.0, length(from)));
}

void Dissolve(vec3 place, vec3 normal) {
#if defined(DISSOLVED) && !defined(ShadowCaster)
    ivec2 at = ivec2(gl_FragCoord.xy) & 3;
    ivec2 mixed = ivec2(at.x ^ at.y, at.y); // spreads the 16 levels evenly
    int level = (mixed.x & 1) * 8 + (mixed.y & 1) * 4 + (mixed.x >> 1) * 2 + (mixed.y >> 1);
    float shown = dissolved.x;
    if (dissolved.y > 1.5)
        shown = normal.y > 0.3 && place.y > watched.y + 1.0 ? 0.0 : 1.0;
    else if (dissolved.y > 0.5)
        shown = 1.0 - Clear(place);
    if (shown * 16.0 < float(level) + 0.5)
        discard;
#endif
}
