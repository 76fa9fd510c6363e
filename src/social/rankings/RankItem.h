// RankItem: one entry of a ranking. A tap on its picture shows it large, one on the head opens the person. Templates have
// those of its nodes that they want.
#pragma once

#include "engine/ui/ThemeValues.h"

namespace engine {
class Label;
class Picture;
} // namespace engine
class RankView;

class RankItem final : public Behaviour {
    DESCRIBED(RankItem)

    void SetItemData(const Shared<RankView>& entry); // none: nobody has this place yet
    void OpenEntry();
    void OpenPerson();

private:
    Shared<RankView> rankView;
    Ref<engine::Picture> Entry, Head;
    Ref<engine::Label> Place, Name, Score, Plays;
    Ref<Node> Film;                       // marks one
    std::optional<engine::Radius> shape_; // of the picture, but for rooms
};
