// A value of an item that is either fixed or a rule, read again at every refresh.
#pragma once

#include <functional>
#include <type_traits>
#include <utility>

namespace windows {

template <class T>
class Live {
public:
    Live(T value = {}) : value_(std::move(value)) {}
    template <class U>
    requires(
        !std::is_invocable_v<
            U> && std::is_convertible_v<U, T> && !std::is_same_v<std::decay_t<U>, T> && !std::is_same_v<std::decay_t<U>, Live>)
        Live(U&& value)
        : value_(std::forward<U>(value))
    {
    }
    template <class Rule>
    requires std::is_invocable_r_v<T, Rule> Live(Rule rule) : rule_(std::move(rule)) {}

    T operator()() const { return rule_ ? rule_() : value_; }

private:
    T value_{};
    std::function<T()> rule_;
};

} // namespace windows
