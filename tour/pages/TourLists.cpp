// The tour through a long list.
#include "engine/controls/ListView.h"
#include "engine/templates/Template.h"
#include "tour/Tour.h"

void TourLists(Tour& tour) {
    const std::string root = "UGUI/UILayerSys",
                      page = root + "/lists"; // above pages that open meanwhile
    tour.Arrive(root);
    engine::BuildTemplate("test/lists", Node::FindInWorld(root));
    tour.Arrive(page);
    auto list = Node::FindInWorld(page + "/People")->Get<engine::ListView>();
    // Counts entries, not nodes: the list knows of 10,000 although few rows exist.
    tour.Expect(list->Count() == 10'000, "the list isn't filled");
    tour.Picture("long-list");
    // Several long pulls, as one alone moves the list by little more than a screen.
    for (int pull = 0; pull < 4; ++pull)
        tour.Drag(page + "/People", {0, 1500});
    tour.Expect(list->NearestRow() > 20, "the list doesn't scroll");
    tour.Picture("long-list-scrolled");
    // Entries count from 0, so this is the last of 10,000. The wait lets the list lay out its rows
    // there.
    list->MoveTo(9'999);
    tour.Wait(0.1);
    tour.Expect(list->IsInSight(9'999), "the list has no end");
    // However far it was moved, the list must keep just the rows near its visible part; a limit of
    // 40 leaves room for some spare ones.
    tour.Expect(list->Scroll()->content->ChildCount() < 40, "rows out of sight exist");
    tour.Picture("long-list-end");
    DestroyNow(Node::FindInWorld(page));
}
