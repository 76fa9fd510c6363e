/*
 * Builds the guide's script: a fixed list of tasks, each with its contents in the order in which
 * they are written. Small helpers make the contents: Say gives one a message, Do marks it as
 * having a target to select, and Beside and About then change how taps and the mask behave. The
 * Init functions nest these helpers, and tasks() gathers their results once and hands out the same
 * list by reference from then on.
 */
#include "home/guide/SceneHomeNewGuideConfig.h"

namespace Mox_SceneHome {

using Content = HometaskContent;
using Contents = std::vector<Content>;

// -- Kinds of contents -----------------------------------------------------------------------------------------------

static Content Say(int index, const char* message, Vector2 offset = {}) {
    // The index is given by hand at each call and need not be the position in the vector: in
    // InitApplyTask the third content, at position 1 + 1 = 2, has the number 3.
    Content content(index);
    content.message = message;
    content.messageoffest = offset;
    return content;
}
static Content Do(Content content) {
    content.selecttarget = true;
    return content;
}
static Content Do(int index) { return Do(Content(index)); }

// What is behind the message can be tapped.
static Content Beside(Content content) {
    // Turns off both the mask and closing by a tap on the message. The content comes in by value,
    // so Do(Beside(Say(...))) passes one along and adds to it at each step.
    content.messageclickclose = content.showmask = false;
    return content;
}
// It is about something that stays bright.
static Content About(int index, const char* message, Vector2 offset = {}) {
    Content content = Do(Say(index, message, offset));
    // These two are set after Do and Say, so the content keeps its message and its target; only
    // the mask is dropped and maskclick switched on.
    content.showmask = false;
    content.maskclick = true;
    return content;
}

// -- The tasks -------------------------------------------------------------------------------------------------------

constexpr Vector2 OverCatalogue{0, 150}, High{0, 280}, OverKeys{0, 344}, Low{0, -270};

static Contents InitDeleteTask() {
    return {Say(0, "欢迎来到你的家,我将用简单的几步帮助你快速熟悉你的新家"),
            Say(1, "首先请清理一下地面上的垃圾吧,按照提示点击屏幕上的垃圾"), Do(2),
            Do(Beside(Say(3, "很好，随后点击右侧的delete将他移除掉吧!", OverKeys)))};
}

static Contents InitWallTask() {
    return {Do(Say(0, "现在房间变得干净了许多,接下来选择一个你喜欢的墙纸吧")),
            Say(1, "请点击墙上的白色按钮"), Do(2),
            Do(Beside(Say(3, "选择你要替换的墙纸吧!", High)))};
}

static Contents InitFloorTask() {
    // The last content gets nothing but its number here: no message and no target, unlike one made
    // by Do.
    return {Do(Say(0, "这个墙纸很好看呢,接下来试试地板吧!")), Do(1), Content(2)};
}

static Contents InitPlaceFurationTask() {
    return {
        Do(Say(0, "你的家已经焕然一新了,让我们摆放一些家具上去吧，请点击下方菜单", OverCatalogue)),
        Do(1),
        Do(2),
        Say(3, "非常好,再试着放入更多的家具吧", OverCatalogue),
        Do(4),
        Content(5),
        Say(6, "非常好!你简直就是家装大师!", OverCatalogue)};
}

static Contents InitMoveFurationTask() {
    return {Do(Say(0, "我们再摆放一个家具吧!请点击装饰类别", OverCatalogue)),
            Do(1),
            Content(2),
            Say(3, "哎呀,这个家具的位置好像不正确,尝试点击家具将它移动到虚线处吧!", OverCatalogue),
            Do(4),
            Do(5),
            Say(6, "非常好!你已经完全明白该如何装修自己的新家了!")};
}

static Contents InitApplyTask() {
    return {Do(Say(0, "让我们一起进入家里看看吧!")), Do(1),
            Say(3, "你已经来到运行模式,这个模式下可以进行各种互动哦!")};
}

static Contents InitTalkTask() {
    return {About(0, "这里能帮助你回到编辑模式继续美化你的家."),
            About(1, "点击这里能够邀请你的朋友来到你的家里做客"),
            About(2, "在社区里能够了解更多资讯"),
            About(3, "这里可以发布和退出你的家,所有操作都是自动保存的哦!")};
}

static Contents InitCheckComponentTask() {
    return {Say(0, "祝贺你完成了新家的装修,你的家已经焕然一新了呢!引导专员赠送了一些有趣的道具."),
            About(1, "这是音乐播放器,可以在房间中播放你喜欢的歌曲,好友也可以听哦~", Low),
            About(2, "这是留言板,你和来访的好友都可以在上面留言,为其他人留下你想说的话吧!", Low),
            About(3, "这是你的相框,能够上传你本人的照片或是其他照片,记得先裁剪好在上传哦", Low),
            Say(4, "你已经成功完成了所有引导,享受你的家吧!")};
}

const std::vector<HomeTask>& SceneHomeNewGuideConfig::tasks() {
    using enum HomeTaskType;
    // Built at the first call and kept until the program ends, so callers may hold on to the
    // reference. A new task needs an entry here as well as a value in HomeTaskType.
    static const std::vector<HomeTask> tasks{{delte, InitDeleteTask()},
                                             {wall, InitWallTask()},
                                             {floor, InitFloorTask()},
                                             {placefuration, InitPlaceFurationTask()},
                                             {movefuration, InitMoveFurationTask()},
                                             {applyscene, InitApplyTask()},
                                             {talk, InitTalkTask()},
                                             {checkcomponent, InitCheckComponentTask()}};
    return tasks;
}

} // namespace Mox_SceneHome
