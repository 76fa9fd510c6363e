/*
 * Checks four ways of keeping a single instance of a class. Two of them make a node on demand,
 * either below a shared parent or at the top. The third has to be added to a node by someone and
 * removes any further one, and the last can be forgotten and made again.
 */
#include "core/Singleton.h"
#include "tests/World.h"

namespace {

class Radio final : public Singleton<Radio> {
    DESCRIBED(Radio)
};
DESCRIBE(Radio, Singleton<Radio>)

class Post final : public Singleton<Post> {
    DESCRIBED(Post)
};
DESCRIBE(Post, Singleton<Post>)

class Clerk final : public BaseManager<Clerk> {
    DESCRIBED(Clerk)
};
DESCRIBE(Clerk, BaseManager<Clerk>)

class Host final : public brask::MonoSingleton<Host> {
    DESCRIBED(Host)
    void InitOnAwake() override { story += "awake "; }
    void InitOnStart() override { story += "start "; }
    void ReleaseOnDestroy() override { story += "gone "; }
    // Static, because it has to outlive the instance to record its end; the test therefore clears
    // it first.
    static inline std::string story;
};
DESCRIBE(Host, brask::MonoSingleton<Host>)

class Plain final : public CSingletion<Plain> {
    DESCRIBED(Plain)
};
DESCRIBE(Plain, CSingletion<Plain>)

using SingletonTest = World;

} // namespace

TEST_F(SingletonTest, ServicesStandUnderOneNodeThatPersists) {
    auto radio = Radio::GetInstance();
    EXPECT_EQ(Radio::GetInstance(), radio);
    auto shared = radio->ThisNode().Parent();
    EXPECT_EQ(shared->Name(), "_SingletonNode");
    EXPECT_EQ(Post::GetInstance()->ThisNode().Parent(), shared);
    EXPECT_EQ(radio->ThisNode().Name(), "Radio");
    EXPECT_EQ(Clerk::GetInstance()->ThisNode().Name(), "Clerk");
    EXPECT_EQ(Clerk::GetInstance()->ThisNode().Parent(), nullptr);

    DestroyNow(&radio->ThisNode());
    // A destroyed service is replaced at the next request, below the same shared parent.
    EXPECT_NE(Radio::GetInstance(), radio);
    EXPECT_EQ(Radio::GetInstance()->ThisNode().Parent(), shared);
}

TEST_F(SingletonTest, OneThatASceneBroughtIsFound) {
    auto radio = Create<Node>("Placed")->Add<Radio>();
    // The instance found in the scene is used, and no second one is made.
    EXPECT_EQ(Radio::GetInstance(), radio);
}

TEST_F(SingletonTest, ASecondHostDestroysItselfWithItsNode) {
    Host::story.clear();
    // Asking doesn't create a host, unlike the services above.
    EXPECT_EQ(Host::Instance(), nullptr);
    auto first = Create<Node>("First")->Add<Host>();
    auto spare = Create<Node>("Spare");
    spare->Add<Host>();
    // The node is gone as soon as Add returns. The spare host leaves no word in the story either,
    // which ends with one "awake".
    EXPECT_EQ(spare, nullptr);
    Run(0.1);
    EXPECT_EQ(Host::Instance(), first);
    DestroyNow(&first->ThisNode());
    EXPECT_EQ(Host::story, "awake start gone ");
    EXPECT_EQ(Host::Instance(), nullptr);
}

TEST_F(SingletonTest, APlainOneIsMadeAnewAfterItWasForgotten) {
    auto plain = Plain::Instance();
    plain->Destory();
    EXPECT_NE(Plain::Instance(), plain);
}
