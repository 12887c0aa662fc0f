#include "engine/script/Interpreter.h"

#include <lauxlib.h>
#include <lua.h>
#include <lualib.h>

#include "engine/scene/Values.h"
#include "engine/script/LuaState.h"

namespace engine {
namespace {

constexpr luaL_Reg kLibraries[] = {{LUA_GNAME, luaopen_base},
                                   {LUA_STRLIBNAME, luaopen_string},
                                   {LUA_TABLIBNAME, luaopen_table},
                                   {LUA_MATHLIBNAME, luaopen_math},
                                   {LUA_UTF8LIBNAME, luaopen_utf8}};

constexpr char kPrelude[] = R"lua(
dofile, loadfile, load, string.dump, print, warn = nil

-- A finalizer would run in the middle of the client's work, and beyond the limit on steps.
local rawget, setmetatable, type = rawget, setmetatable, type
function _G.setmetatable(object, meta)
    if type(meta) == "table" and rawget(meta, "__gc") ~= nil then error("__gc is not available", 2) end
    return setmetatable(object, meta)
end

-- Lua's own would call the handler from within the check of the limit on steps, where none are counted.
local pcall, select = pcall, select
local function handled(handler, ok, ...)
    if ok then return true, ... end
    return false, (select(2, pcall(handler, (...))))
end
function xpcall(f, handler, ...) return handled(handler, pcall(f, ...)) end

function class(fullName, base)
    local new = setmetatable({__name = fullName}, {__index = base})
    local meta = {__index = new, __name = fullName}
    function new.new(...)
        local object = setmetatable({}, meta)
        if new.ctor then new.ctor(object, ...) end
        return object
    end
    local scope = _G
    for part in fullName:gmatch("([^.]+)%.") do
        scope[part] = scope[part] or {}
        scope = scope[part]
    end
    scope[fullName:match("[^.]+$")] = new
    return new
end
)lua";

void PushCompiled(lua_State* lua, const std::string& name, std::string_view code) {
    if (luaL_loadbufferx(lua, code.data(), code.size(), ("=" + name).c_str(), "t") != LUA_OK) lua_error(lua);
}

}  // namespace

Interpreter::Interpreter() : state(std::make_shared<LuaState>()) {
    state->Protect([](lua_State* lua) {
        for (const luaL_Reg& library : kLibraries) luaL_requiref(lua, library.name, library.func, true);
    });
    Run("prelude", kPrelude);
}

void Interpreter::Define(std::string_view name, const ScriptValue& value) {
    state->Protect([&](lua_State* lua) {
        state->Push(value);
        lua_setglobal(lua, std::string(name).c_str());
    });
}

void Interpreter::Run(const std::string& name, std::string_view code, std::string_view symbols) {
    state->sources = SourceMap(name, symbols);
    state->Protect([&](lua_State* lua) {
        PushCompiled(lua, name, code);
        lua_call(lua, 0, 0);
    });
}

void Interpreter::CheckSyntax(const std::string& name, std::string_view code) {
    state->sources = {};
    state->Protect([&](lua_State* lua) { PushCompiled(lua, name, code); });
}

ScriptValue Interpreter::Find(std::string_view path) const {
    ScriptValue found = Globals();
    for (const std::string_view name : SplitList(path, '.')) {
        const auto* scope = found.TryAs<ScriptRef>();
        found = scope ? scope->Field(name) : ScriptValue();
    }
    return found;
}

ScriptRef Interpreter::Globals() const {
    ScriptRef globals;
    state->Protect([&](lua_State* lua) {
        lua_pushglobaltable(lua);
        globals = state->Read(-1).AsRef();
    });
    return globals;
}

}  // namespace engine
