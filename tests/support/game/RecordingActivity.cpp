#include "support/game/RecordingActivity.h"

#include <algorithm>
#include <stdexcept>

#include "engine/system/Platform.h"

namespace support {

using namespace engine;

namespace {

struct Spelling {
    std::string operator()(std::monostate) const { return "null"; }
    std::string operator()(bool value) const { return value ? "true" : "false"; }
    std::string operator()(int32_t value) const { return std::to_string(value); }
    std::string operator()(int64_t value) const { return std::to_string(value) + "L"; }
    std::string operator()(const std::string& value) const { return '"' + value + '"'; }
};

}  // namespace

std::shared_ptr<RecordingActivity> RecordingActivity::Install() {
    auto activity = std::make_shared<RecordingActivity>();
    Platform::Instance().kind = PlatformKind::Android;
    Device::Instance().currentActivity = activity;
    return activity;
}

HostValue RecordingActivity::Call(std::string_view method, const std::vector<HostValue>& arguments) {
    std::string list;
    for (const HostValue& argument : arguments) list += (list.empty() ? "" : ", ") + std::visit(Spelling(), argument);
    calls.push_back(std::string(method) + "(" + list + ")");

    if (failing.contains(method)) throw std::runtime_error("the host failed");
    const auto answer = answers.find(method);
    return answer == answers.end() ? HostValue() : answer->second;
}

int RecordingActivity::Count(std::string_view method) const {
    const std::string start = std::string(method) + "(";
    return int(std::ranges::count_if(calls, [&](const std::string& call) { return call.starts_with(start); }));
}

}  // namespace support
