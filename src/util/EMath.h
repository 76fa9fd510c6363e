// EMath: the way of a jump.
#pragma once

class EMath {
public:
    // From start (t = 0) to end (t = 1); its middle lies `height` above the straight line.
    static Vector3 Parabola(Vector3 start, Vector3 end, float height, float t) {
        Vector3 place = Vector3::Lerp(start, end, t);
        place.y += 4 * height * (t - t * t);
        return place;
    }
    static Vector2 Parabola(Vector2 start, Vector2 end, float height, float t) {
        return Vector2(Parabola(Vector3(start), Vector3(end), height, t));
    }
};
