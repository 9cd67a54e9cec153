using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.UI.KrUIHUDHelpController;

namespace Kr.UI;

// Lines that tell what the player can do here and now, and by which key or button.
public partial class KrUIHUDController
{
    /// <summary>What the player's device does in this machine.</summary>
    public KrUIHUDControlsDisplay? controlsDisplay;

    /// <summary>Holds both lists, and the button that hides the controls.</summary>
    public HudHelp help = null!;

    private KrUIHUDHelpController? helpController;

    private static KrUIHUDHelpController? Help => Instance ? Instance.helpController : null;

    /// <summary>Gives the line, or nothing without the HUD.</summary>
    public static KrUIHUDHelpTemplate? AddHelpItem(HelpType type, KrText text, KrMenuControllerButtons spriteOne,
        KrMenuControllerButtons? spriteTwo = null, Color? textColor = null) =>
        Help?.AddItem(type, text, spriteOne, spriteTwo, textColor);

    [Unused] public static bool ItemActive(HelpType type) => Help is { } help && help.ContainsType(type);

    /// <summary>The gamepad's A, held, opens the menu of a place, and does nothing else now.</summary>
    public static bool IsPlaceMenuOffered => EventSystem.Device == UsedDevice.Gamepad
        && Help is { IsActionOffered: false } help && help.ContainsType(HelpType.LocationMenu);

    /// <summary>Removes the line of this type; false if there was none.</summary>
    public static bool RemoveHelpItem(HelpType type) => Help is { } help && help.RemoveItem(type);

    public void UpdateHUDHelper()
    {
        helpController!.UpdateFiller();
        helpController.IsActionOffered = vInputSpecialAction.Object.ActiveSelf && vInputSpecialAction.Enabled;
    }

    /// <summary>Tells the player of the location on which the machine stands.</summary>
    public static void CheckLocationHelpItem(KrMachine.MachineData machineData, HelpType helpType, KrMenuControllerButtons button)
    {
        if (Help is not { } help || !KrMachineManager.CurrentMachine || machineData.machineID != KrMachineManager.CurrentMachineID) return;
        if (help.ContainsType(helpType) || !machineData.IsOnLocation() || !machineData.IsInstantiated) return;
        foreach (string uid in machineData.locationUIDs)
        {
            if (KrLocationManager.Instance.staticLocations.TryGetValue(uid, out KrLocation? location))
            {
                if (location.type == KrLocationType.TutorialArea) continue; // its menu opens for nobody
                help.AddItem(helpType, KrTextManager.GetTranslationId(location.type), button).UpdateFiller = true;
                return;
            }
            if (IsMissionWithCrane(uid)) help.AddItem(helpType, KrText.CraneArea, button).UpdateFiller = true;
        }
    }

    /// <summary>Whether the running mission has its site at this location, and a place for a crane there.</summary>
    private static bool IsMissionWithCrane(string locationUid)
    {
        if (!KrMissionManager.IsMissionActive) return false;
        KrMission? mission = KrMissionManager.CurrentMission;
        return mission && mission.hasCraneArea && mission.craneArea.CraneAreaInitialized
            && mission.site && mission.site.location?.uid == locationUid;
    }

    /// <summary>
    /// The gauges of the cab tell what the dashboard does, except for the height of a blade; and the list of keys would lie on a mirror.
    /// </summary>
    private void ShowAtWheel(bool isAtWheel)
    {
        bool hasBlade = KrMachineManager.CurrentMachine is { } machine && KrFlattenComponent.Of(machine);
        layout.dashboard.Object.SetActive(!isAtWheel || hasBlade);
        help.IsAtWheel = isAtWheel;
    }

    private void BuildHelp()
    {
        help = HudHelp.Build(Object, KeyHelp);
        helpController = new KrUIHUDHelpController(help.Lines);
        controlsDisplay = help.Controls;
        help.Switch.onClick += static () => HelpActive = !HelpActive;
    }
}
