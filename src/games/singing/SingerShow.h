// SingerShow: what shows who sings: notes that fly about them, and a camera that rides around them for the screens of the
// room. Both come from the content server; without them there is no show.
#pragma once

class SingerShow {
public:
    static void Follow(const Ref<Node>& singer); // none: nobody sings
};
