// HeardAlone: what the user starts to hear on a page, such as a greeting or the film of a post, ends what they started before.
//
//   HeardAlone::Begin({this, &DongTaiItem::StopAutoPlay});
#pragma once

struct HeardAlone {
    static void Begin(const Callback<>& stop);
    static void End() { Begin({}); } // for a microphone, which would hear it, too
};
