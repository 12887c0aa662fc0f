#include <algorithm>

#include "Zevrin.CoreModule/Format.h"
#include "Zevrin.CoreModule/Strings.h"
#include "engine/layout/LayoutBuilder.h"
#include "engine/scene/ComponentType.h"

namespace engine {
namespace {

constexpr char kQuote = '\'';

/// Like SplitList, but ignores separators inside quotes.
std::vector<std::string_view> SplitOutsideQuotes(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    if (IsBlank(text)) return parts;
    bool quoted = false;
    size_t start = 0;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == kQuote) quoted = !quoted;
        if (quoted || text[i] != separator) continue;
        parts.push_back(Trim(text.substr(start, i - start)));
        start = i + 1;
    }
    if (quoted) throw ValueError("a quote is not closed");
    parts.push_back(Trim(text.substr(start)));
    return parts;
}

std::string_view Unquoted(std::string_view text) {
    const bool quoted = text.size() >= 2 && text.front() == kQuote && text.back() == kQuote;
    return quoted ? text.substr(1, text.size() - 2) : text;
}

/// The parts of "Qualifier.Name(arguments)?". All except the name are optional.
struct CallText {
    explicit CallText(std::string_view text) : optional(text.ends_with('?')) {
        if (optional) text.remove_suffix(1);
        if (const size_t open = text.find('('); open != std::string_view::npos) {
            if (!text.ends_with(')')) throw ValueError("a bracket is not closed");
            arguments = text.substr(open + 1, text.size() - open - 2);
            text = text.substr(0, open);
        }
        const size_t dot = text.rfind('.');
        if (dot != std::string_view::npos) qualifier = text.substr(0, dot);
        name = text.substr(dot + 1);
    }

    bool optional;
    std::string_view qualifier;
    std::string_view name;
    std::string_view arguments;
};

}  // namespace

void LayoutBuilder::Wire(const Element& element, const ValueType& event, std::string_view text,
                         std::vector<WiredCall>& calls) const {
    for (const std::string_view part : SplitOutsideQuotes(text, ';')) {
        if (part.empty()) continue;
        const CallText written(part);
        WiredCall call = FindHandler(element, written.qualifier, written.name);
        if (!call.handler && written.optional) continue;
        if (!call.handler) throw ValueError(Format("no component in reach declares the handler {0}", part));
        ReadArguments(element, event, written.arguments, call);
        calls.push_back(std::move(call));
    }
}

WiredCall LayoutBuilder::FindHandler(const Element& element, std::string_view qualifier, std::string_view name) const {
    // Components named by a `component` attribute come first. The built-in components of elements come after them, even
    // if they are nearer.
    std::vector<Component*> candidates;
    for (const auto list : {&Element::named, &Element::own}) {
        for (const Element* scope = &element; scope; scope = scope->outer) {
            candidates.insert(candidates.end(), (scope->*list).begin(), (scope->*list).end());
        }
    }
    if (!qualifier.empty()) {
        const ComponentType* type = ComponentType::Find(qualifier);
        std::erase_if(candidates, [type](Component* component) { return !type || !type->IsInstance(*component); });
        if (candidates.empty()) {
            for (Component* component : FindNode(element, qualifier).Components()) candidates.push_back(component);
        }
    }
    for (Component* component : candidates) {
        if (const HandlerInfo* handler = ComponentType::Of(*component).FindHandler(name)) return {component, handler};
    }
    return {};
}

void LayoutBuilder::ReadArguments(const Element& element, const ValueType& event, std::string_view list,
                                  WiredCall& call) const {
    const std::vector<std::string_view> texts = SplitOutsideQuotes(list, ',');
    const std::span<const ValueType* const> parameters = call.handler->parameters;
    const auto isReference = [](const ValueType* type) { return type->kind == ValueType::Kind::Reference; };

    const bool oneOmitted = texts.size() + 1 == parameters.size();
    if (oneOmitted && texts.empty() && !isReference(parameters[0]) && *parameters[0]->id == *event.id) {
        call.passesValue = true;
        return;
    }
    if (texts.size() != parameters.size() && !(oneOmitted && isReference(parameters.back()))) {
        throw ValueError(Format("{0} takes {1} argument(s)", call.handler->name, parameters.size()));
    }
    for (size_t i = 0; i < parameters.size(); ++i) {
        const std::string_view text = i < texts.size() ? Unquoted(texts[i]) : ".";
        if (!isReference(parameters[i])) {
            call.arguments.push_back({.text = std::string(text)});
            continue;
        }
        Node& node = FindNode(element, text);
        if (!ReferentOn(node, *parameters[i]))
            throw ValueError(Format("{0} is not what {1} takes", text, call.handler->name));
        call.arguments.push_back({.node = &node});
    }
    call.handler->check(call.arguments.data());
}

}  // namespace engine
