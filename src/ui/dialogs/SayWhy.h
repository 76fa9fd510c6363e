// What the user reads after a refusal, unless they know why already. Both texts are translated.
//
//   SayWhy(refusal, "赠送失败");    // what the server has against it, or this when it doesn't say
//   SayFailed(refusal, "加载失败"); // this, where the server's words aren't meant for users
#pragma once

void SayWhy(const Json& refusal, const std::string& otherwise);
void SayFailed(const Json& refusal, const std::string& what);
