// What the quizzes about numbers share: drawing numbers, laying them out, and questions that differ with the round.
#pragma once

#include "quiz/framework/QuizDataSchema.h"
#include "quiz/kit/QuizGrid.h"

namespace WhApp::Quiz {

int numberFromTo(int lowest, int highest);  // by chance, both included
// The given numbers and others from the range, all different, so many in all, shuffled.
std::vector<int> numbersAmongOthers(std::vector<int> given, int lowest, int highest, std::size_t count);

// Small copies of a letter's picture, or of a number, fly apart.
void addSymbolBurst(Node* parent, Point at, std::string_view picture);
void addNumberBurst(Node* parent, Point at, std::string_view number);

// For `createQuizSchema`, where each round has a question of its own: the words fill the blanks of both ids.
QuizTextsSchema askingFor(QuizTextsSchema texts, const std::string& word0, const std::string& word1 = {});
// The same where the question's id names its sound too, whatever "bgMusic" says.
QuizTextsSchema askingAloud(QuizTextsSchema texts, const std::string& word);

}  // namespace WhApp::Quiz
