using System.Collections;
using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>Owns the game's interface.</summary>
public partial class KrUIManager : KrManager<KrUIManager>
{
    public override IEnumerator Init()
    {
        yield return null;
    }

    /// <summary>Shows a machine's condition over a place.</summary>
    public static void RegisterMachineCondition(KrMachine machine, Transform target) { }

    public static void UnregisterMachineCondition(KrMachine machine) { }

    /// <summary>Shows over a place how full something is.</summary>
    public static void RegisterFillState(IKrFillState fillStateProvider, Transform target) { }

    /// <summary>Goes on with the first company, or founds it.</summary>
    public static void ShowProfileSelection()
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        if (KrProfileManager.ActiveProfile.newProfile) KrProfileManager.ActiveProfile.profileName = "Groundwork";
        KrAdministration.Instance.LoadGameSceneAsync();
    }

    public static void CloseStartMenu() => KrAdministration.StartMenuActive = false;

    public static void StartupHUD() { }

    public static void ReactivateControllerNavigation() { }
}
