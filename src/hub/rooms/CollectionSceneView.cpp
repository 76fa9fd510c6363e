/*
 * Connects the controls of the page: each toggle shows the node of its tab and hides the other.
 * The back button closes nothing itself but sends an event, on which CollectionSceneController
 * closes the view.
 */
#include "hub/rooms/CollectionSceneView.h"

#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "hub/rooms/CollectSceneShelf.h"

DESCRIBE(CollectionSceneView, brask::uikit::BaseView)

void CollectionSceneView::OnCreate() {
    BaseView::OnCreate();
    Frame()->FindDeep("Back")->Get<engine::Button>()->clicked.Add(
        {this, &CollectionSceneView::OnClose});
    for (const auto& [name, tab] :
         {std::pair("btn_been", TabTag::Been), std::pair("btn_like", TabTag::Like)})
        Frame()->FindDeep(name)->Get<engine::Toggle>()->changed.Add({this, [=, this](bool isOn) {
                                                                         // A toggle also reports going off, and that must not
                                                                         // select its tab.
                                                                         if (isOn)
                                                                             ChangeTab(tab);
                                                                     }});
    // Leaves one node on from the start, whichever the prefab had on.
    ChangeTab(TabTag::Been);
}

void CollectionSceneView::ChangeTab(TabTag tab) {
    Frame()->FindDeep("node_been")->SetActive(tab == TabTag::Been);
    Frame()->FindDeep("node_like")->SetActive(tab == TabTag::Like);
}

void CollectionSceneView::OnClose() { SendMessage(GameCustomEvent::ON_COLLECTIONSCENE_CLOSE); }
