#pragma once

#include <pugixml.hpp>
#include <string_view>

namespace engine::audio {

/// Reads the table of a sound bank, such as "audio/english.xml". A row with `each` stands for many rows: one for each
/// word of the list that it names.
///
///     <list name="sides"><word of="IND">India</word><word of="AUS">Australia</word></list>
///     <list name="numbers" from="2" to="99"/>
///     <sound event="Say_Wins" each="sides"><say>{} win it!</say></sound>
///
/// This makes the events "Say_Wins_IND" and "Say_Wins_AUS". The lists themselves are left out.
pugi::xml_document openBankTable(std::string_view resource);

}  // namespace engine::audio
