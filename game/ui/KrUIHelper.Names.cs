/*
 * Looks up the translated name that belongs to an id and wraps it in a colour tag through
 * GetColoredString, so the result is markup for a text field and not a plain name to compare or
 * store.
 */
using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

// Names in the colours of their kind: machines yellow, places blue, goods green.
public static partial class KrUIHelper
{
    public static readonly Color32 COLOR_YELLOW = new(255, 204, 0), COLOR_BLUE = new(0, 185, 238);

    public static string GetColoredMachineName(KrMachine.MachineID machineID) => GetColoredString(KrTextManager.GetTranslation(machineID), COLOR_YELLOW);

    public static string GetColoredCargoName(string cargoID) => GetColoredString(KrTextManager.GetTranslation(cargoID), COLOR_GREEN);

    public static string GetColoredLocationName(string locationUID) =>
        GetColoredString(locationUID == "mission" ? KrText.constructionSite.Translate() : KrTextManager.GetTranslation(locationUID), COLOR_BLUE);
}
