#pragma once

#include <memory>
#include <unordered_set>

#include "engine/script/ScriptValue.h"
#include "gameBase/HotFix.h"
#include "gameBase/net/NetEventListener.h"

namespace engine {
class DebugService;
class Interpreter;
}  // namespace engine

namespace tyrsk {

/// The object that HotFix::Current returns. It passes calls and packets from the C++ code to the Lua code of the
/// hot-fix module (docs/hotfix.md). An error in the module reaches the caller as a ScriptError.
class HotFixImpl final : public NetEventListener, public HotFix::IHotFixImpl {
public:
    static constexpr uint16_t kDebugPort = 56000;

    /// Created on first use and kept across scenes.
    static HotFixImpl* Instance();

    HotFixImpl();
    ~HotFixImpl() override;

    /// Loads the module once. If the module is missing or fails, logs that and lets the game continue.
    void LoadHotFixAssembly() override;
    Any InvokeMethodWith(std::string_view type, std::string_view methodName, const Any& instance,
                         std::span<const Any> args) override;
    Any InvokeMainMethodWith(std::string_view methodName, std::span<const Any> args) override;
    Any GetMainMethodWithoutParam(std::string_view methodName) override;
    void InvokeMainMethodWithoutParam(const Any& method) override;
    void AddDispatchPacket(uint32_t msgCode) override { dispatches.insert(msgCode); }

    /// Returns an empty reference when there is no module, or when `className` is empty. Throws when the class does not
    /// exist, or when its constructor fails.
    ScriptRef CreateHotFixScriptObject(std::string_view className, Node* attach) const;
    ScriptRef GetHotfixMainMethod(std::string_view name, size_t paramCount) const;
    bool HasEntryType() const { return bool(HotfixMainEnter); }

    bool OnNetDisconnected(NetClient::ErrorCode) override { return false; }
    bool OnNetRecived(Packet& p) override;

private:
    void OnCreate() override;
    void OnUpdate() override;
    bool LoadCode();
    void StartMain();
    ScriptRef FindType(std::string_view fullName) const;

    std::unique_ptr<Interpreter> appdomain;
    std::unique_ptr<DebugService> debugService;
    ScriptRef HotfixMainEnter;
    ScriptRef mHotFixNetDispatchMethod;
    std::unordered_set<uint32_t> dispatches;
};

}  // namespace tyrsk
