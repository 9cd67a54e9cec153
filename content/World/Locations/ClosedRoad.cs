using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.Content.World;

/// <summary>Tells a driver who comes to a road block why he can't go on.</summary>
internal sealed class ClosedRoad : Component, ITriggerEnter
{
    private const int Seconds = 5, MessageID = -61;

    /// <summary>A machine has many colliders; one message is enough.</summary>
    private const double Pause = 10;

    private double toldAt = double.MinValue;

    public KrText Reason { get; set; }

    public void OnTriggerEnter(Collider other)
    {
        KrMachine? machine = other.GetInParents<KrMachine>();
        if (!machine || machine != KrMachineManager.CurrentMachine || Clock.UnscaledNow < toldAt + Pause) return;
        toldAt = Clock.UnscaledNow;
        KrUIWindowController.ShowMessageWindow(Reason, Seconds, MessageID);
    }
}
