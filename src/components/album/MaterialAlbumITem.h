// MaterialAlbumITem: a material in the album.
#pragma once

#include "proto/records/PersonList.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

using AnimatorEditor::PersonList;

// SetItemData has to come before a tap, as OnTap passes on the row stored there.
class MaterialAlbumITem final : public Behaviour {
    DESCRIBED(MaterialAlbumITem)

    void SetItemData(const Shared<PersonList>& row, bool isChosen);
    void OnTap();

private:
    // The row shown last, shared with the list, which compares it by pointer.
    Shared<PersonList> data;
    Ref<engine::Picture> aniIcon;
    Ref<engine::Label> Name;
    Ref<Node> Chosen;
};
