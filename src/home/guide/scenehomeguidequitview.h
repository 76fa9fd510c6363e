// scenehomeguidequitview: friends whose homes can be visited from one's own; HomeVisitorItem is one of them.
#pragma once

#include "core/module/MoxForm.h"

namespace engine {
class Label;
class ListRow;
class ListView;
class Picture;
} // namespace engine

// One entry of the server's "user_list". The fields are named again in DESCRIBE in the .cpp, so a
// new one has to be added in both places.
class VisitorData final : public Record {
    DESCRIBED(VisitorData)
    Text user_id, nickname, cnickname, avatar, room_id, scene_id;
};

class scenehomeguidequitview final : public MoxForm {
    DESCRIBED(scenehomeguidequitview)
    using Visitors = List<Shared<VisitorData>>;

    void OpenForm() override;
    void HideForm() override;
    void OnClickVisitorData(const Shared<VisitorData>& visitor);

private:
    void OnGetVisitData(const Visitors& visitors);
    Ref<engine::ListRow> OnGetVisitor(const Ref<engine::ListView>& list, int index);

    // Rows are made from this by index, so it is replaced before rectmain is started again.
    Visitors visitors_;
    // From the template.
    Ref<engine::ListView> rectmain;
    Ref<Node> Nobody;
};

class HomeVisitorItem final : public Behaviour {
    DESCRIBED(HomeVisitorItem)
    void Init(const Shared<VisitorData>& data);
    void OnTap();

private:
    // Shared with the list, so the row still has its friend for OnTap after visitors_ is replaced.
    Shared<VisitorData> mitemdata;
    Ref<engine::Picture> Head;
    Ref<engine::Label> Name;
};
