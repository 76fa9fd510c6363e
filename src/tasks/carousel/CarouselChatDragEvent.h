// CarouselChatDragEvent: turns a page of a CarouselChartView with a finger, however slowly it goes.
#pragma once

#include "engine/input/PointerEvent.h"

class CarouselChartView;

class CarouselChatDragEvent final : public Behaviour {
    DESCRIBED(CarouselChatDragEvent)

protected:
    void FirstRun() override;

private:
    void OnEndDrag(const engine::PointerEvent& event);

    Ref<CarouselChartView> ShowVideoImagePlane; // whose pages they are
    float startdown = 0;                        // where the finger began
};
