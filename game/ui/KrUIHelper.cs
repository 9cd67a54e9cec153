using System.Globalization;
using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>Turns values into texts for the screens.</summary>
public static partial class KrUIHelper
{
    public enum KrColorFormat { Disabled = 0, Auto = 1, Positive = 2, Negative = 3 }

    // The same on every system, whatever its settings.
    private static readonly NumberFormatInfo moneyFormat = new() { NumberGroupSeparator = "." };

    /// <summary>1234567 becomes "1.234.567 ₵r". The colour follows the value's sign, also where the sign itself is left out.</summary>
    public static string GetMoneyString(int value, KrColorFormat colorFormat, bool unsigned, bool showCurrencySymbol)
    {
        long amount = unsigned ? Math.Abs((long)value) : value;
        string text = $"{amount.ToString("N0", moneyFormat)} {(showCurrencySymbol ? CURRENCY_SYMBOL : "")}";
        if (colorFormat == KrColorFormat.Disabled || value == 0) return text;
        bool isNegative = colorFormat == KrColorFormat.Negative || colorFormat == KrColorFormat.Auto && value < 0;
        return GetColoredString(text, isNegative ? COLOR_RED : COLOR_GREEN);
    }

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
        if (locType is not (KrLocationType.Homebase or KrLocationType.GravelPlant or KrLocationType.BuildingMerchant
            or KrLocationType.VehicleTrader
            or KrLocationType.SteelFactory or KrLocationType.Bank or KrLocationType.TutorialArea)) return "LocaKey not found";
        string own = $"{locType}{evo}";
        return KrTextManager.GetTranslation(KrTextManager.HasTranslation(own) ? own : locType.ToString());
    }

    public static bool CompareColor(Color32 a, Color32 b, bool checkAlpha) =>
        a with { A = 0 } == b with { A = 0 } && (!checkAlpha || a.A == b.A);
}
