// SKOutline: the red line round the one thing that the user can do something with now.
#pragma once

namespace engine {
class ModelOutline;
}

class SKOutline {
public:
    SKOutline() = default;
    SKOutline(const SKOutline&) = delete;
    SKOutline& operator=(const SKOutline&) = delete;

    void Around(const Ref<Node>& thing); // none takes it away

private:
    Ref<engine::ModelOutline> line_;
};
