/*
 * Adds a menu to the debug console of development builds, to flush, reset or fulfil achievements
 * by hand. If the console does not exist yet, filling the menu waits for its callback.
 */
namespace Kr;

// Commands for the makers of the game.
public sealed partial class KrAchievementManager
{
    private void AddDeveloperMenu()
    {
        if (!KrAdministration.DevelopmentBuild) return;
        if (KrConsoleDebugMenu.Instance) FillDeveloperMenu();
        else KrConsoleDebugMenu.InstanceSetCallback += FillDeveloperMenu;
    }

    private void FillDeveloperMenu()
    {
        if (KrConsoleDebugMenu.AddElement("Achievements", closeDebugMenu: false) is not { } menu) return;
        menu.AddElement("Flush Achievements", static (_, _) => FlushAchievements(), closeDebugMenu: false);
        menu.AddElement("Reset All Achievements", static (_, _) => ResetAllAchievements(), closeDebugMenu: false);
        KrConsoleDebugMenu.KrConsoleDebugMenuElement all = menu.AddElement("Achievements");
        foreach (KrAchievement achievement in possibleAchievements)
        {
            KrConsoleDebugMenu.KrConsoleDebugMenuElement element = all.AddElement($"{achievement.achievementID}");
            // Adds the whole target, not the rest: at 30 of 100 the value becomes 130. It takes
            // the normal way of counting, so rewards are paid and further levels up to 130 are
            // reached as well.
            element.AddElement("Fullfill", (_, _) => IncreaseAchievement(achievement.achievementID, achievement.CurrentTargetValue),
                closeDebugMenu: false);
            element.AddElement("Reset", (_, _) => achievement.Reset(), closeDebugMenu: false);
        }
    }
}
