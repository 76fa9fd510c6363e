// UGCDraftScrollView: the user's own models: drafts and published ones.
#pragma once

#include "core/util/Latest.h"

class RTCElementSegment;
namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
class Toggle;
} // namespace engine

class UGCDraftItem final : public Behaviour {
    DESCRIBED(UGCDraftItem)

    void SetItemData(const Shared<RTCElementSegment>& model);
    void OnClick();
    void OnDelete(); // asks first

private:
    Ref<engine::Picture> m_icon_raw;
    Ref<engine::Label> m_name_text;
    // Set by SetItemData, which has to come before a tap: both handlers pass this on.
    Shared<RTCElementSegment> itemdata;
};

class UGCDraftScrollView final : public Behaviour {
    DESCRIBED(UGCDraftScrollView)

    void Open();
    void Close() { ThisNode().SetActive(false); }
    void Load();
    void RemoveData(const Shared<RTCElementSegment>& model);

    void Created() override;

private:
    // The numbers go into the request as they are, so they must not be reordered or start at 0.
    enum Source { Drafts = 1, Published } source_ = Drafts;
    void Refresh();
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& rows, int index);

    Ref<engine::ListView> list;
    Ref<engine::Toggle> Drag_Button, Publish_Button;
    // Once Load has run, at most one of these is on.
    Ref<Node> nothing, failed, waiting;
    // Models of source_ only; empty while loading and after a failure.
    List<Shared<RTCElementSegment>> CommonList;
    // Moved on by each Load, so that only its own reply counts.
    Latest asked_{this};
};
