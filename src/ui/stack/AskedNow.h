// AskedNow: the user is asked for something that won't wait: a vote, a turn, a song to grab. Whoever asks tells it first, so
// that nothing open hides the question: pages whose way back is marked `BackKey: {yields: true}` close, and the keyboard goes
// down. What was being written stays in its field. A question that the user's own tap has raised, such as whether to leave, is
// answered with no.
#pragma once

struct AskedNow {
    static void ToAct();
    static void ToTalk();   // not while somebody writes: that is how one talks without a microphone
    static void InDialog(); // for questions above all pages, which may stay
    static void InDialog(const Node& dialog); // a tap on its last question doesn't answer this
};
