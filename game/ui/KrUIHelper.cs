/*
 * Turns amounts, names and ids into display text, and holds the colours and resource paths for the
 * screens. The GetColored methods fetch a translation and hand it to GetColoredString, which puts
 * a colour tag around it; GetMoneyString formats the number first and then goes the same way. No
 * state here changes after start-up: results depend on the arguments and on the language and
 * translations in KrTextManager.
 */
using System.Globalization;
using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>Turns values into texts for the screens.</summary>
public static class KrUIHelper
{
    public enum KrColorFormat { Disabled = 0, Auto = 1, Positive = 2, Negative = 3 }

    /// <summary>Before a language is chosen. The same on every system, whatever its settings.</summary>
    private static readonly NumberFormatInfo usualNumbers = new() { NumberGroupSeparator = "." };

    public const string PATH_STARTMENU_BACKGROUND = "UI/Backgrounds/3840x2160_Background_StartMenu_v2";
    public const string PATH_LOADINGSCREEN_BACKGROUND = "UI/Backgrounds/1920x1080_Background_LoadingScreen";
    public const string PATH_TUTORIAL_DIALOGUE_BACKGROUND_DAY = "UI/Locations/Dialogue_TutorialCourse_Day";
    public const string PATH_MISSION_DIALOGUE_BACKGROUND_DAY = "UI/Locations/Dialogue_ConstructionSite";
    public const string PATH_TUTORIAL_DIALOGUE_BACKGROUND_NIGHT = "UI/Locations/Dialogue_TutorialCourse_Night";
    public const string PATH_MISSION_DIALOGUE_BACKGROUND_NIGHT = "UI/Locations/Dialogue_ConstructionSite_Night";
    public const string PATH_STARTMENU_TITLE = "UI/Backgrounds/1024x598_Title";
    public const string PATH_STARTMENU_FLARE = "UI/Backgrounds/256x256_Flare";

    /// <summary>
    /// Opening tags for texts that are put together by hand, closed by TEXT_COLOR_DEFAULT. They
    /// repeat COLOR_YELLOW, COLOR_BLUE and COLOR_GREEN in hex (255, 204, 0 is FFCC00), so such a
    /// colour must be changed in both places.
    /// </summary>
    public const string TEXT_COLOR_YELLOW = "<color=#FFCC00FF>";
    public const string TEXT_COLOR_BLUE = "<color=#00B9EEFF>";
    public const string TEXT_COLOR_GREEN = "<color=#009640FF>";
    public const string TEXT_COLOR_DEFAULT = "</color>";
    public const string CURRENCY_SYMBOL = "₵r";

    public const float KMH_TO_MPH_FACTOR = 0.62137097f;
    public const int MENU_ELEMENT_OFFSET = 4;

    /// <summary>
    /// The number in a name is the opacity in percent of 255: 50 gives 127, 85 gives 217. Static
    /// fields are filled in the order of the text, so a colour must stand before those made from
    /// it, or they would copy an empty one.
    /// </summary>
    public static readonly Color32
        COLOR_WHITE = new(255, 255, 255), COLOR_WHITE_10 = COLOR_WHITE with { A = 25 }, COLOR_WHITE_25 = COLOR_WHITE with { A = 63 },
        COLOR_WHITE_50 = COLOR_WHITE with { A = 127 },
        COLOR_BLACK = new(0, 0, 0), COLOR_BLACK_85 = COLOR_BLACK with { A = 217 }, COLOR_BLACK_75 = COLOR_BLACK with { A = 191 },
        COLOR_BLACK_50 = COLOR_BLACK with { A = 127 }, COLOR_BLACK_25 = COLOR_BLACK with { A = 63 },
        COLOR_GREY = new(94, 94, 94), COLOR_TRANSPARENT = default,
        COLOR_YELLOW = new(255, 204, 0), COLOR_YELLOW_50 = COLOR_YELLOW with { A = 127 },
        COLOR_GREEN = new(0, 150, 64), COLOR_LIGHT_GREEN = new(149, 193, 31),
        COLOR_BLUE = new(0, 185, 238), COLOR_DARKBLUE = new(34, 83, 120),
        COLOR_RED = new(215, 0, 27), COLOR_DARK_RED = new(119, 15, 0), COLOR_PINK = new(230, 76, 102), COLOR_ORANGE_RED = new(255, 50, 0),
        COLOR_HIGHLIGHT_BLUE = new(133, 227, 255), COLOR_HIGHLIGHT_GREEN = new(83, 248, 174), COLOR_HIGHLIGHT_RED = new(254, 80, 54),
        COLOR_HIGHLIGHT_YELLLOW = new(255, 217, 69);

    /// <summary>
    /// 1234567 becomes "1.234.567 ₵r", or "1,234,567 ₵r" where the player's language writes it so. The colour follows the value's sign,
    /// also where the sign itself is left out.
    /// </summary>
    public static string GetMoneyString(int value, KrColorFormat colorFormat, bool unsigned, bool showCurrencySymbol)
    {
        // Widened first, because Math.Abs throws on the lowest int, which has no positive
        // counterpart in 32 bits.
        long amount = unsigned ? Math.Abs((long)value) : value;
        NumberFormatInfo numbers = KrTextManager.currentLanguage?.NumberFormat ?? usualNumbers;
        string text = $"{amount.ToString("N0", numbers)} {(showCurrencySymbol ? CURRENCY_SYMBOL : "")}";
        if (colorFormat == KrColorFormat.Disabled || value == 0) return text;
        // Positive and Negative force the colour, and only Auto looks at the sign: -500 is red
        // with Auto but green with Positive. Zero has already returned without a colour.
        bool isNegative = colorFormat == KrColorFormat.Negative || colorFormat == KrColorFormat.Auto && value < 0;
        return GetColoredString(text, isNegative ? COLOR_HIGHLIGHT_RED : COLOR_GREEN); // the other red is too dark to be read
    }

    /// <summary>
    /// Two hex digits for each channel, alpha last, so COLOR_YELLOW is written as FFCC00FF.
    /// </summary>
    public static string GetColoredString(string text, Color32 color) =>
        $"<color=#{color.R:X2}{color.G:X2}{color.B:X2}{color.A:X2}>{text}</color>";

    public static string GetColoredMachineName(KrMachine.MachineID machineID) =>
        GetColoredString(KrTextManager.GetTranslation(machineID), COLOR_YELLOW);

    public static string GetColoredCurrentMachine() => GetColoredString(KrText.CurrentMachine.Translate(), COLOR_YELLOW);

    public static string GetColoredAnyMachine() => GetColoredString(KrText.AnyMachine.Translate(), COLOR_YELLOW);

    public static string GetColoredCargoName(string cargoID) => GetColoredString(KrTextManager.GetTranslation(cargoID), COLOR_GREEN);

    /// <summary>"mission" stands for the building site of the mission in play.</summary>
    public static string GetColoredLocationName(string locationUID) =>
        GetColoredString(locationUID == "mission" ? KrText.constructionSite.Translate() : KrTextManager.GetTranslation(locationUID),
            COLOR_BLUE);

    public static string GetColoredMarkedArea() => GetColoredString(KrText.markedArea.Translate(), COLOR_BLUE);

    public static string GetColoredLocationName(KrLocationType locType, KrEVOStage evo) =>
        GetColoredString(GetLocationName(locType, evo), COLOR_BLUE);

    public static string GetLocationName(KrLocation location) => GetLocationName(location.type, location.evoStage);

    /// <summary>Most locations have a name of their own in each part of the map.</summary>
    public static string GetLocationName(KrLocationType locType, KrEVOStage evo)
    {
        // A type outside this list gets a fixed English text instead of a translation, and no
        // exception.
        if (locType is not (KrLocationType.Homebase or KrLocationType.GravelPlant or KrLocationType.BuildingMerchant
            or KrLocationType.VehicleTrader
            or KrLocationType.SteelFactory or KrLocationType.Bank or KrLocationType.TutorialArea)) return "LocaKey not found";
        // The key is made of the enum names, so renaming a member of either enum needs a new key
        // in the translations. Without a text for the pair, the type's name alone is the key.
        string own = $"{locType}{evo}";
        return KrTextManager.GetTranslation(KrTextManager.HasTranslation(own) ? own : locType.ToString());
    }

    /// <summary>
    /// Alpha is set to 0 on both sides so that it drops out of the first comparison: COLOR_WHITE
    /// equals COLOR_WHITE_50 unless checkAlpha is set.
    /// </summary>
    [Unused]
    public static bool CompareColor(Color32 a, Color32 b, bool checkAlpha) =>
        a with { A = 0 } == b with { A = 0 } && (!checkAlpha || a.A == b.A);
}
