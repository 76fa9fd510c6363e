// Unasked: whether a page may come up by itself now, such as the daily present, an offer, or the wish for a rating. It
// may where people play and only look around, and some time after the last one; the daily present comes at once.
//
//   if (Unasked::MayShow(EnumUIView::CommentView)) Open();
//
// Tests and the tour see no such page, or the one that they name: AppSettings::Set("unasked", "CommentView").
#pragma once

#include "ui/mvc/EnumUIView.h"

class Unasked {
public:
    // Ask once more when an answer was awaited: the user may be elsewhere by then.
    static bool MayShow(EnumUIView page);
    static void
    Came(EnumUIView page); // by itself; all others wait for a while (GameCustomEvent::HotLimit)
    static void Went(EnumUIView page); // it doesn't come back soon

    static void OnHotLimit();
};
