#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/event.hpp"
#include "engine/json.hpp"
#include "engine/single.hpp"
#include "engine/ui/sprite.hpp"

namespace Quizlark {

struct EntityDetails {
  /// The page that the promotion opens.
  engine::json::Text url;
  FIELDS(url)
};
struct Promotion {
  int id = 0;
  engine::json::Text banner_url;
  EntityDetails entity_details;
  /// A whole number as a text. The lowest comes first.
  engine::json::Text priority;
  FIELDS(id, banner_url, entity_details, priority)
};
struct Data {
  std::vector<Promotion> promotions;
  FIELDS(promotions)
};
struct Result {
  Data data;
  FIELDS(data)
};
struct QuizlarkResponseRoot {
  engine::json::Text status;
  std::vector<Result> result;
  FIELDS(status, result)
};

}  // namespace Quizlark

/// Fetches the promotions of a quiz partner, with their banners. A screen that shows them joins `OnTextureLoad`.
class QuizlarkHandler : public engine::Single<QuizlarkHandler> {
 public:
  /// Sorted by priority.
  std::vector<Quizlark::Promotion> promotions;
  /// The banners, by the promotion's id.
  std::map<int, engine::ui::Sprite> texturesDict;
  engine::Event<const Quizlark::Promotion&> OnTextureLoad;

  void Call();
  /// True once every banner has been loaded.
  bool HasActivePromotions() const;

 private:
  void configure(const engine::Attributes& attributes) override { TestMode = attributes("testMode") == "true"; }
  void start() override { Call(); }

  engine::Routine fetch();
  bool takeList(const std::string& reply);
  engine::Routine fetchBanner(Quizlark::Promotion promotion);

  /// True where the partner's test service is asked instead of the real one.
  bool TestMode = false;
  bool isFetching = false;
};
