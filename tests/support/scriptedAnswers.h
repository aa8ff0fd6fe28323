// Answers the program's message boxes in a test, one after another, and keeps what was asked. When the
// answers are used up, a box counts as closed ("Cancel").
#pragma once

#include "core/asking/messageBox.h"

#include <deque>
#include <string>
#include <utility>
#include <vector>

class ScriptedAnswers {
  public:
    explicit ScriptedAnswers(std::deque<std::string> script = {}) : answers(std::move(script)) {
        previous = TsUtilities::setMessageBox([this](const auto& question) { return answer(question); });
    }
    ~ScriptedAnswers() { TsUtilities::setMessageBox(std::move(previous)); }
    ScriptedAnswers(const ScriptedAnswers&) = delete;
    ScriptedAnswers& operator=(const ScriptedAnswers&) = delete;

    std::vector<TsUtilities::Question> questions;

  private:
    std::string answer(const TsUtilities::Question& question) {
        questions.push_back(question);
        if (answers.empty()) return "Cancel";
        std::string next = std::move(answers.front());
        answers.pop_front();
        return next;
    }

    std::deque<std::string> answers;
    TsUtilities::MessageBox previous;
};
