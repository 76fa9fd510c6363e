// HomeGridNode: a grid of the server's large buttons on the hub's page. It has as many cells as its template.
#pragma once

class NewMainButtonData;
class NewMainItem;

class HomeGridNode final : public Behaviour {
    DESCRIBED(HomeGridNode)

    void SetData(const List<Shared<NewMainButtonData>>& buttons);

    void Created() override;

private:
    std::vector<Ref<NewMainItem>> newMainItems;
};
