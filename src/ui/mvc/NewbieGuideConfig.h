// NewbieGuideConfig: hooks a page into the newbie guide; sent with OPEN_NewbieGuide_VIEW.
#pragma once

struct CFG_Vantor_guide;

ENUM(GuideType, NewbieGuide, UserHomeGuide, TriggeredGuide, StartLreanGuide, MoveGuide,
     MoveHandGuide, WorldGuide, UserHomeGuideLine, xinnianlogo, end_talk)

class NewbieGuideConfig final : public Record {
    DESCRIBED(NewbieGuideConfig)
    GuideType mGuideType = GuideType::NewbieGuide;
    int mType = 0;
    Text mguide_trigge_pos;          // the page's template name
    Ref<Node> mView;                 // the page
    Ref<Node> mRole;                 // who speaks in a bubble
    Callback<bool> mActive;          // once, when the guide shows there
    Shared<CFG_Vantor_guide> mguide; // the step that shows; the guide sets it

    static std::string PlaceOf(const Node& page); // its name, as the designers know it
    static void Offer(const Ref<Node>& page);     // to the newbie guide, for its step there
};
