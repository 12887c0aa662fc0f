#pragma once

#include <cstddef>
#include <functional>
#include <memory>

#include "engine/script/ScriptValue.h"
#include "engine/script/SourceMap.h"

struct lua_State;
struct lua_Debug;

namespace engine {

class LuaState;

struct ScriptRef::Slot {
    ~Slot();

    std::weak_ptr<LuaState> state;
    int index = 0;  // in Lua's registry
    const void* identity = nullptr;
};

/// The implementation of Interpreter: enforces its limits, and passes values and errors between Lua and C++.
class LuaState : public std::enable_shared_from_this<LuaState> {
public:
    LuaState();
    ~LuaState();
    LuaState(const LuaState&) = delete;
    LuaState& operator=(const LuaState&) = delete;

    /// Calls `body` with an empty Lua stack, and converts a Lua error to a ScriptError. Code outside this class must
    /// use Lua's stack only in such a `body`.
    void Protect(const std::function<void(lua_State*)>& body);
    void Push(const ScriptValue& value);
    ScriptValue Read(int index);
    void Release(int registryIndex);

    SourceMap sources;

private:
    static LuaState& Of(lua_State* lua);
    static void* Allocate(void* self, void* block, size_t oldSize, size_t newSize);
    static void CountSteps(lua_State* lua, lua_Debug*);
    template <ScriptValue (*kOperation)(const HostObject&, ScriptArgs)>
    static int Metamethod(lua_State* lua);
    void DeclareHostObjects();

    size_t bytes = 0;
    int depth = 0;
    int stepBatches = 0;  // since the outermost call began
    lua_State* lua;
};

}  // namespace engine
