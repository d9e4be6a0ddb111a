/*
 * Lets the child build a sentence by dragging word pictures up into slots on a board. getData
 * picks the sentence whose turn it is, lays out the board, and then places the words in the two
 * bands the board has defined. The picture of the whole sentence is there from the start but
 * invisible. When the words are placed, it takes over from them and its sound is played.
 */
#include "quiz/shadows/SentenceFormationQuiz.h"

#include "kit/kit.h"
#include "quiz/framework/QuizFactory.h"
#include "quiz/kit/QuizObjects.h"
#include "quiz/kit/QuizTurns.h"

namespace WhApp::Quiz {

namespace {

const QuizRow<SentenceFormationQuiz> row("SentenceFormationQuiz");

constexpr std::string_view CategoryKey = "categorySetObjectIndex", SentenceKey = "sentenceSetObjectIndex";
constexpr const char* BlockImage = "common/scenes/scene227/background/block_sentence_making.png";
constexpr const char* CharacterImage = "common/scenes/scene227/background/character_sentence_making.png";
constexpr std::string_view WholeSentence = "sentence";
constexpr int CharacterZ = 390, BlockZ = 400, SentenceZ = 501;
constexpr float WordGap = 6;

// Keeps the nesting and order of the file, empty categories and sentences included;
// takeNextSentence deals with those. The values of sentences and words are given by position, so
// they must follow the field order of their structs.
std::unique_ptr<std::vector<SFCategorySchema>> parseSentencesDataJson(const JsonDictionary& json) {
    auto categories = std::make_unique<std::vector<SFCategorySchema>>();
    for (const JsonDictionary& category : json.getItems("categories")) {
        categories->push_back({.categoryId = category.getItemStringValue("categoryId")});
        for (const JsonDictionary& item : category.getItems("sentences")) {
            SFSentenceSchema sentence{item.getItemStringValue("sentenceImgUri"),
                                      item.getItemStringValue("sentenceAudio")};
            for (const JsonDictionary& word : item.getItems("words")) {
                sentence.words.push_back({word.getItemStringValue("word"), word.getItemStringValue("audioId"),
                                          word.getItemStringValue("imgUri"), word.getItemStringValue("shadowImgUri")});
            }
            categories->back().sentences.push_back(std::move(sentence));
        }
    }
    return categories;
}

}  // namespace

AttributeQuizSchema* SentenceFormationQuiz::getData() {
    AttributeQuizSchema* quiz = openShadowQuiz();
    const SFSentenceSchema sentence = takeNextSentence();
    addChromeElements(quiz);
    getQuizSprites(quiz, sentence);
    return quiz;
}

// The turn moves on first, so that an empty category or sentence is met only once in a round.
SFSentenceSchema SentenceFormationQuiz::takeNextSentence() const {
    const auto categories = loadObjectFile(quizSet->objectSrc, parseSentencesDataJson);
    requireContent(!categories->empty(), "there are no sentences");
    // The two stored indices form one position: a sentence within a category. The list is loaded
    // anew for each play, and the result is returned as a copy because the list goes away with
    // this method.
    const int category = storedIndex(CategoryKey, categories->size());
    const std::vector<SFSentenceSchema>& sentences = (*categories)[std::size_t(category)].sentences;
    const int sentence = storedIndex(SentenceKey, sentences.size());
    // In a category of three sentences, sentence 1 is followed by 2 and the category stays. After
    // sentence 2 the index wraps to 0, which is the sign to move on to the next category.
    const int next = indexOrFirst(sentence + 1, sentences.size());
    storeIndex(SentenceKey, next);
    storeIndex(CategoryKey, next == 0 ? indexOrFirst(category + 1, categories->size()) : category);
    // Checked only after both indices are stored; a failure before that would bring every later
    // play back to the same gap.
    requireContent(!sentences.empty() && !sentences[std::size_t(sentence)].words.empty(), "a sentence is missing");
    return sentences[std::size_t(sentence)];
}

// Sets the two bands that getQuizSprites measures against, so it has to run first.
void SentenceFormationQuiz::addChromeElements(AttributeQuizSchema* quiz) {
    const Size block = sizeOf(BlockImage), character = sizeOf(CharacterImage);
    const float middle = canvas().midX(), bottom = canvasOrigin.y + 0.05f * canvasSize.height;
    quiz->add(createDecorativeSprite(BlockImage, {middle, bottom + block.height / 2}))->zIndex = BlockZ;
    // The character's right edge ends 5 left of the block, whatever the widths of the two
    // pictures.
    const Point beside{middle - (block.width + character.width) / 2 - 5, canvasOrigin.y + character.height / 2};
    quiz->add(createDecorativeSprite(CharacterImage, beside))->zIndex = CharacterZ;

    // With a block 300 high the area is 270: the pieces get a band 81 high at the bottom, and the
    // slots one 162 high that starts about 101.5 up. It ends near 263.5, still on the block.
    const Size area = block * 0.9f;
    pieceBand_ = {middle - area.width / 2, std::trunc(bottom), area.width, 0.3f * area.height};
    slotBand_ = {pieceBand_.x, pieceBand_.y + 0.376f * area.height, area.width, 0.6f * area.height};
}

// Words that fit are centred, others shrink until they fill the band.
void SentenceFormationQuiz::getQuizSprites(AttributeQuizSchema* quiz, const SFSentenceSchema& sentence) const {
    // Starting one gap below zero leaves gaps only between words. Three words 100 wide give -6 + 3
    // * 106 = 312; in a band 156 wide the scale is 0.5, and the row starts 78 left of the middle.
    float total = -WordGap;
    for (const SFWordSchema& word : sentence.words) total += sizeOf(word.imgUri).width + WordGap;
    const float scale = total > pieceBand_.width ? pieceBand_.width / total : 1;
    float left = pieceBand_.midX() - scale * total / 2;
    for (const SFWordSchema& word : sentence.words) {
        const float width = sizeOf(word.imgUri).width;
        // A word and its slot share this x, so each piece lies straight below the place it belongs
        // to.
        createQuizSpritesData(quiz, word, left + scale * width / 2, scale);
        left += scale * (width + WordGap);
    }

    AttributeSpriteSchema* whole = quiz->add(createDecorativeSprite(sentence.sentenceImgUri, slotBand_.center()));
    // Shrunk only if the words had to shrink, and then to the full width of the band. The lower
    // limit of 1 keeps a picture without width from causing a division by zero.
    if (scale < 1) whole->scale = pieceBand_.width / std::max(sizeOf(sentence.sentenceImgUri).width, 1.f);
    whole->touchAudioId = sentence.sentenceAudio;
    whole->selector = WholeSentence;
    whole->zIndex = SentenceZ;
    // Invisible until showCompleteSentence, which finds it by its selector and takes the sound
    // from its record.
    whole->opacity = 0;
}

void SentenceFormationQuiz::createQuizSpritesData(AttributeQuizSchema* quiz, const SFWordSchema& word, float x,
                                                  float scale) const {
    AttributeSpriteSchema* piece = quiz->add(createQuizSprite(word.imgUri, word.word, {x, pieceBand_.midY()}));
    // Word and slot have different pictures, so the piece needs the slot's picture as its key to
    // fit. If a word occurs twice with the same shadow picture, either piece fits either slot.
    piece->attributes[PegHoleKey] = word.shadowImgUri;
    piece->touchAudioId = word.audioId;
    piece->selector = filled("word_{0}", word.word);
    auto* slot = quiz->add(createReferenceQuizSprite(word.shadowImgUri, word.word, {x, slotBand_.midY()}));
    // The slot's picture is a shadow already, unlike in the other quizzes, where the thing's own
    // picture serves for both.
    slot->isShadowSprite = false;
    slot->selector = filled("wordShadow_{0}", word.word);
    // Replaces the scale for small devices that both sprites got on creation; the row was measured
    // with this one.
    piece->scale = slot->scale = scale;
}

void SentenceFormationQuiz::onSolutionSpriteClicked(Node* node) {
    AttributeQuizBaseSprite* word = AttributeQuizBaseSprite::of(node);
    // Hides the slot under the word, so by the end only words stand in the upper band.
    word->targetNode->setOpacity(0);
    playSound(word->releaseAudioId);
    AttributeBasedQuizLayer::onSolutionSpriteClicked(word);
}

void SentenceFormationQuiz::onQuizProcessingComplete() {
    scoreboardDelay = 2;  // the sentence is still being read when the quiz completes
    run(script({{0.5f, [this] { showCompleteSentence(); }}, {1, completion()}}));
}

void SentenceFormationQuiz::showCompleteSentence() {
    // The words have to go, since the whole sentence appears in the band they stand in.
    for (AttributeQuizBaseSprite* word : solutionSprites) word->setOpacity(0);
    Node* whole = findNode(WholeSentence);
    whole->setOpacity(255);
    playSound(AttributeSpriteSchema::of(whole)->touchAudioId);
}

}  // namespace WhApp::Quiz
