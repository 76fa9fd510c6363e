// UGCPropView: the create hub's tab for 3D models. All of it leads into the model builder.
#pragma once

#include "ugc/create/UgcTabPage.h"

class RTCElementSegment;
class UGCDraftScrollView;
class UgcGrid;
struct UgcWork;

class UGCPropView final : public UgcTabPage {
    DESCRIBED(UGCPropView)

    void OpenForm() override;
    void OnClickCreate() { OnClickBack({}); }
    void ShowDrafts();

    // Into the builder; none: a new model.
    static void OnClickBack(const Shared<RTCElementSegment>& data);
    static List<Shared<RTCElementSegment>> Models(const Json& reply); // those of the makers

protected:
    void Load() override;

private:
    void ShowList(const Json& reply);
    std::vector<UgcWork> Works(const Json& reply); // first of all a new one

    Ref<UgcGrid> mUGCList;
    Ref<UGCDraftScrollView> m_UGCDraftScrollView;
    Ref<Node> waiting;
};
