// NewbieGuideConfig: hooks a page into the newbie guide; sent with OPEN_NewbieGuide_VIEW.
#pragma once

ENUM(GuideType, NewbieGuide, UserHomeGuide, TriggeredGuide, StartLreanGuide, MoveGuide,
     MoveHandGuide, WorldGuide, UserHomeGuideLine, xinnianlogo, end_talk)

class NewbieGuideConfig final : public Record {
    DESCRIBED(NewbieGuideConfig)
    GuideType mGuideType = GuideType::NewbieGuide;
    int mType = 0;
    Text mguide_trigge_pos; // the page's template name
    Ref<Node> mView;        // the page
};
