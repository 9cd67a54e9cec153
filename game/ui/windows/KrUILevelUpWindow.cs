/*
 * Fills the sheet of KrUILevelWindow for a player's level: the base lays out number, text and
 * button, and this class adds a green ring, a panel of machines and a line about the skill point.
 * OpenWindow fills the panel from the level in the data, then has Show write the texts and start
 * the fade. Leave empties the panel before the base deactivates the window.
 */
using Kr.Localization;

namespace Kr.UI;

/// <summary>Congratulates the player on a new level, and shows the machines that it opens.</summary>
public sealed class KrUILevelUpWindow : KrUILevelWindow<KrUILevelUpWindow.KrUILevelUpWindowData>
{
    public sealed class KrUILevelUpWindowData(int level) : KrUIWindowData
    {
        public int level = level;

        public override KrUISoundId WindowOpenSound => KrUISoundId.LEVEL_UP;
    }

    /// <summary>
    /// Level 7 reads Player_Progress_Description_07; 21 reads number 20, and so does 0. Enum.Parse
    /// throws if KrText lacks the name.
    /// </summary>
    private const int LastText = 20;

    private readonly NewMachines machines = new();

    /// <summary>Levels beyond the last keep its text.</summary>
    public static KrText GetPlayerLevelText(int level) =>
        Enum.Parse<KrText>($"Player_Progress_Description_{(level is >= 1 and <= LastText ? level : LastText):00}");

    private protected override KrText NumberName => KrText.playerLevel;

    private protected override void BuildBadge(Kit kit, Area side) => kit.Ring(side.MiddleX, side.MiddleY, 160, 14, Palette.Green, 1);

    private protected override void BuildWords(Kit sheet, Area page)
    {
        base.BuildWords(sheet, page);
        // The base has cut only its own copy of page, so the room for its text and button is taken
        // off here.
        machines.Build(sheet, page with { Y = page.Y + TextHeight, Height = page.Height - TextHeight - ButtonRoom });
        float foot = page.Bottom - Kit.ButtonHeight / 2;
        sheet.Fact(page.X, foot, "x60_Icon_Skill_MoneyXP", KrText.levelUp_skillPoint.Translate(), Palette.Green,
            room: page.Width - ButtonWidth);
    }

    protected override void OpenWindow(KrUILevelUpWindowData data)
    {
        machines.Show(data.level);
        Show(data.level, GetPlayerLevelText(data.level));
    }

    private protected override void Leave()
    {
        machines.Clear();
        base.Leave();
    }
}
