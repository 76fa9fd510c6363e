// BoardPlace: where the user stands at a board, and what the avatar does there until the page is closed.
//
//   BoardPlace::Take(selement(), data->pos, data->rot, data->actionDesc);
//   BoardPlace::Leave();
#pragma once

class SceneElement;

class BoardPlace {
public:
    // Place and angles are those beside the thing; the clip is a bundle's, and may be "".
    static void Take(const Ref<SceneElement>& board, Vector3 pos, Vector3 rot,
                     const std::string& clip);
    static void Leave();
};
