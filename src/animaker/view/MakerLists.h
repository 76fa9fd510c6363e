// The lists beside the stage from which a show is made: ready-made moves, and music.
#pragma once

#include "animaker/view/MakerModes.h"
#include "core/util/Latest.h"

namespace engine {
class Picture;
}
class UIAnimationMaker;

// Moves in eight kinds, and those that the user made.
class MakerClipLibrary final : public Behaviour {
    DESCRIBED(MakerClipLibrary)

    void Init(const Ref<UIAnimationMaker>& view) { view_ = view; }
    void ShowClipView(bool shows);

private:
    struct Move {
        std::string name, icon, file;
        bool isOwn;
    };
    void PreAniViewInit();
    void PreAniViewChange(int type);
    void PreAniViewCustomChange();
    void CreatePreAniClip(const std::vector<Move>& moves);
    void ShowKind(int kind);
    void Take(const Move& move);

    Ref<UIAnimationMaker> view_;
    int kind_ = 0; // the one that shows, from 1; after the server's comes the user's own
    Latest moves_{this};
    std::vector<Ref<Node>> items_;
    Ref<Node> Kinds, AniClipNameItem, AniItemContentItem, Nothing;
};

// Music of the server's list.
class AniMusic final : public Behaviour {
    DESCRIBED(AniMusic)

    void Init(const Ref<UIAnimationMaker>& view) { uIAnimationMaker = view; }
    void OnOpen();
    void CloseFun() { ThisNode().SetActive(false); }

private:
    void ChooseSong();
    void RemoveSong();
    Ref<UIAnimationMaker> uIAnimationMaker;
    Latest songs_{this};
    std::vector<Ref<Node>> items_;
    Ref<Node> item, AddMusicBtn, NoSong;
};
