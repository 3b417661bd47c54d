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
  /// Where the promotion leads.
  engine::json::Text url;
  FIELDS(url)
};
struct Promotion {
  int id = 0;
  engine::json::Text banner_url;
  EntityDetails entity_details;
  /// A whole number; the lowest comes first.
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

/// Fetches what a quiz partner promotes, with the banners. A screen that shows them joins `OnTextureLoad`.
class QuizlarkHandler : public engine::Single<QuizlarkHandler> {
 public:
  /// By priority.
  std::vector<Quizlark::Promotion> promotions;
  /// The banners, by the promotion's id.
  std::map<int, engine::ui::Sprite> texturesDict;
  engine::Event<const Quizlark::Promotion&> OnTextureLoad;

  void Call();
  /// Every banner is there.
  bool HasActivePromotions() const;

 private:
  void configure(const engine::Attributes& attributes) override { TestMode = attributes("testMode") == "true"; }
  void start() override { Call(); }

  engine::Routine fetch();
  bool takeList(const std::string& reply);
  engine::Routine fetchBanner(Quizlark::Promotion promotion);

  /// The partner's test service answers.
  bool TestMode = false;
  bool isFetching = false;
};
