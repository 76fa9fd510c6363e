// Tour: walks through the client by real taps and saves a picture of every screen: ./play --tour DIR
// fails when one does not arrive. An area adds its walk to the list in its folder's Parts.cpp:
//
//   void TourShop(Tour& tour) {
//       tour.Tap("UGUI/UGUIRoot/Hub/btn_shop");
//       tour.Arrive("ShopView");
//       tour.Picture("shop");
//   }
#pragma once

#include "engine/gfx/RenderTexture.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Tour;

struct TourPart {
    // ForTwo: with a second client beside this one, see Two.h. ByName: a tool, which the whole tour leaves out.
    enum Kind { Alone, ForTwo, ByName };

    std::string_view name;
    void (*walk)(Tour& tour);
    Kind kind = Alone;
};

class Tour {
public:
    // The second client of a walk for two has its pictures below those of the first.
    explicit Tour(std::string folder, bool isSecond = false)
        : isSecond(isSecond), folder_(std::move(folder)) {}
    const bool isSecond;

    // All parts, or some after the first, with which everything begins. False after any failure; the
    // next part goes on all the same.
    bool Walk(const List<std::string>& only = {});
    static void PrintParts(); // a line for each area: its name and its parts

    // Each throws an Error when it doesn't work; the part ends there. Nodes are named as for
    // Node::FindInWorld, by Touch::PathOf if need be.
    void Arrive(std::string_view node, double seconds = 20); // waits until it is there and active
    void Vanish(std::string_view node, double seconds = 20); // until it is no longer
    void Until(const std::function<bool()>& done, std::string_view what, double seconds = 20);
    // Where it is once it no longer moves, for a finger to tap it there.
    Vector2 AwaitRest(const std::function<std::optional<Vector2>()>& pixel, std::string_view what);
    // Like people, a finger waits until it can reach what it wants and that stands still, and scrolls lists to it.
    void Tap(std::string_view node);
    void Tap(const Ref<Node>& node);
    void Hold(std::string_view node); // until Release
    void Release();
    void Drag(std::string_view node, Vector2 pixels);
    void Type(std::string_view text);
    void Wait(double seconds);
    static void KeepPace(double rate);   // how fast the server's games go; 0: at will
    void Picture(std::string_view name); // once pages rest and show what they have asked for
    void Snap(std::string_view name);    // of this very moment, in rooms and games
    void Expect(bool condition, std::string_view what);

    void Miss(std::string_view what); // the part has failed, but goes on

    bool IsAstray() const { return isAstray_; } // the part before failed, and ended anywhere

private:
    friend class Two;
    void Go(const TourPart& part);
    void GoOn(); // for a frame
    Ref<Node> Reach(const std::function<Ref<Node>()>& find, const std::string& name);
    void Tap(const std::function<Ref<Node>()>& find, const std::string& name);
    void AwaitPages();

    std::string folder_;
    std::string part_;
    bool hasMissed_ = false;
    int pictures_ = 0;
    bool isAstray_ = false;
    Ref<engine::RenderTexture> unseen_;
};
