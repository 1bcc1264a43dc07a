#pragma once
#include <algorithm>
#include <boost/mp11/list.hpp>
#include <boost/preprocessor/punctuation/comma_if.hpp>
#include <boost/preprocessor/seq/for_each_i.hpp>
#include <boost/preprocessor/variadic/to_seq.hpp>
#include <cstddef>
#include <string>
#include <vector>

/// What other players' devices may call on a component, inside its class and apart from what scenes may call:
///
///     DESCRIBE(Car, (Component), speed, StartEngine)
///     REMOTE_CALLS(Car, Boost, Slow)
///
/// A derived class that has a list of its own names the inherited ones again.
#define REMOTE_CALLS(Class, ...)                                                                                \
    friend auto RemoteCallsOf(Class*) {                                                                         \
        return boost::mp11::mp_list<BOOST_PP_SEQ_FOR_EACH_I(ENGINE_REMOTE_CALL, Class,                          \
                                                            BOOST_PP_VARIADIC_TO_SEQ(__VA_ARGS__))>();          \
    }
#define ENGINE_REMOTE_CALL(Next, Class, Index, Name) BOOST_PP_COMMA_IF(Index) ENGINE_ONE_REMOTE_CALL(Class, Name)
#define ENGINE_ONE_REMOTE_CALL(Class, Name) ::Engine::Network::RemoteCall<&Class::Name, #Name>

namespace Engine::Network {

/// The names of all remote calls in the app, each once, sorted.
std::vector<std::string> RemoteCallNames();

template <std::size_t size>
struct CallName {
    char text[size];
    constexpr CallName(const char (&name)[size]) { std::copy_n(name, size, text); }
};

template <auto method, CallName called>
struct RemoteCall {
    static constexpr auto pointer = method;
    static constexpr const char* name = called.text;
};

}
