using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

/// <summary>Fishes the player's machine out of rivers, and puts it back on the road.</summary>
public sealed class KrMachineRescue : Component, IFrameHook
{
    /// <summary>Seconds under water after which nobody gets out by himself.</summary>
    private const float Patience = 2.5f;

    private const int Window = 48;

    private float drowning;

    public void OnFrame()
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        bool isLost = KrAdministration.GameStarted && !KrAdministration.GameLoading && machine && IsLost(machine);
        drowning = isLost ? drowning + Clock.Delta : 0;
        if (drowning < Patience) return;
        drowning = 0;
        if (!machine!.SetToNextGlobalJumpPoint(machine.GetPosition(), SetObjectParams.ResetStore)) return;
        KrUIWindowController.ShowMessageWindow(KrText.machineOutOfWater, 3, Window, true);
    }

    /// <summary>The machine is under water or under ground.</summary>
    public static bool IsLost(KrMachine machine) =>
        KrPersistenceManager.Instance && KrPersistenceManager.Instance.farWorld is { } world && world.Swallows(machine.GetPosition());
}
