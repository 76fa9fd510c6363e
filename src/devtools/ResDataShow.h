// ResDataShow: shows developers how much was downloaded since the start, by kind and file by file, and what
// went over the link to the game server.
#pragma once

#include "core/util/NodeOf.h"

namespace engine {
class Label;
class ListRow;
class ListView;
} // namespace engine

class ResDataShow final : public Behaviour {
    DESCRIBED(ResDataShow)

    // Puts it over everything; nothing when it is there.
    static void Open();

    void Created() override;

    // -- The buttons ---------------------------------------------------------------------------------------
    void Click(); // opens or closes the panel
    void CloseBtn();
    void Select(int index);
    void AllClick() { Select(0); }
    void PrefabClick() { Select(1); }
    void ChangJingClick() { Select(2); }
    void TextureClick() { Select(3); }
    void VideoClick() { Select(4); }
    void AudioClick() { Select(5); }
    void Clear();    // counts anew
    void ClearRes(); // also deletes what was downloaded
    void ClearAccount();
    void StartPatnClick();
    void EndPathClick();

private:
    struct Category {
        double count = 0; // bytes
        std::vector<std::string> names;
        std::vector<double> sizes;
        void Add(const std::string& name, double size);
    };
    void Down(int type, const std::string& name, double num);
    void LiuLiang(double flow);
    void Show();
    void ShowList(const Category& category);
    Ref<engine::ListRow> OnGetItemByIndex(const Ref<engine::ListView>& list, int row);

    Ref<Node> resBtn, infoobj;
    Ref<engine::Label> liu, amount, prefabtext, cahngjingtext, texturetext, videotext, audiotext;
    Ref<engine::ListView> loopListView2;
    Category categories[6]; // all, and those of the buttons
    Category temp;          // what the list shows
    int index = -1;
    double _flow = 0; // kilobytes
};
