// The pages of a wizard that leads through a job step by step. Each is a file of tagged text,
// "supt\resources\WizTavroScreens\page.txt":
//
//     <PAGENAME>home</PAGENAME>             by which the wizard tells what to do on it
//     <TITLE>Edge to Edge</TITLE>
//     <BUTTONLIST>header,start</BUTTONLIST>  up to 18 entries; a button's is also its function word
//     <TEXT><0>Welcome</0><1>Start</1></TEXT>
//     <BUTTONS><0>2,1,40,3</0><1>go,2,5,12,8</1></BUTTONS>
//     <PICFILE>quilt</PICFILE> <PICDIMS>45,1,20,12</PICDIMS>
//     <DIVS>43,1,0.2,12</DIVS>               up to four, joined by ":"
//     <STEPS>1. Pattern,2,15</STEPS>         likewise
//
// Places are left,top,width,height in units of the grid. In BUTTONS a picture's name before the place makes
// the entry a button; otherwise it is a text.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

class WizPanel;

namespace WizManager {

struct State {
    std::string currentPage;  // the whole text of the page shown last
    std::vector<std::string> buttonList;
    std::map<std::string, std::string> backSteps;
    int minorSpace = 200;  // of the grid, in twips
};
inline State state;

/// Gets a wizard's panel ready and brings it to the front.
void init(WizPanel& panel);

/// Shows a page. Without its file everything is empty, the page's name too.
void loadPage(std::string_view page, WizPanel& panel);
/// The same from the text of a page, without taking note of it.
void layOut(std::string_view pageText, WizPanel& panel);

std::string pagename();
std::string title();

/// The index of an entry in the page's list, -1 when it has none; of several, joined by ",".
int getIndexOf(std::string_view name);
std::string getButtonIndices(std::string_view names);

/// "4,5:left,right" puts the pictures "left" and "right" on the buttons 4 and 5.
void loadBtnImagesByList(std::string_view list, WizPanel& panel);

// To which page "Back" leads from each.
void backStepClear();
void backStepSet(std::string_view page, std::string_view backStep);
/// "NOT FOUND" for a page without one.
std::string backStepGet(std::string_view page);

std::string pageFile(std::string_view page);
std::string getWizTavroHelpFolder();
std::string getTutorialImageFolder();

}  // namespace WizManager
