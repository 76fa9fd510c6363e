#include "tasks/carousel/CarouselChatDragEvent.h"

#include "engine/controls/ScrollView.h"
#include "tasks/carousel/CarouselChartView.h"

DESCRIBE(CarouselChatDragEvent, Behaviour)

// Its callbacks come after those of the scroll view's own stops, which would go back after a short way.
void CarouselChatDragEvent::FirstRun() {
    ShowVideoImagePlane = ThisNode().GetAbove<CarouselChartView>();
    auto scroll = Get<engine::ScrollView>();
    scroll->dragBegan.Add({this, [this](engine::PointerEvent event) {
                               event.position = event.pressPosition;
                               startdown = event.PositionIn(ThisNode()).x;
                               ShowVideoImagePlane->OnBeginDrag();
                           }});
    scroll->dragEnded.Add({this, &CarouselChatDragEvent::OnEndDrag});
}

void CarouselChatDragEvent::OnEndDrag(const engine::PointerEvent& event) {
    constexpr float Enough = 30;
    float way = startdown - event.PositionIn(ThisNode()).x;
    ShowVideoImagePlane->OnEndDrag(std::abs(way) <= Enough ? 0 : way < 0 ? -1 : 1);
}
