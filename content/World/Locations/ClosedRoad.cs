using Kr.Localization;
using Kr.Mission;
using Kr.UI;

namespace Kr.Content.World;

/// <summary>Tells a driver who comes to a road block why he can't go on.</summary>
internal sealed class ClosedRoad : Component, ITriggerEnter
{
    private const int Seconds = 5, MessageID = -61;

    /// <summary>A machine has many colliders; one message is enough.</summary>
    private const double Pause = 10;

    /// <summary>Metres from the middle of the closed stretch to the farthest of its works.</summary>
    private const float Nearby = 100;

    private double toldAt = double.MinValue;

    public KrText Reason { get; set; }

    /// <summary>Whoever works here knows why the road is closed.</summary>
    private bool IsBeingOpened
    {
        get
        {
            KrMission? mission = KrMissionManager.CurrentMission;
            return mission && mission.site && mission.site.location is { } place
                && Vector3.Distance(place.center, Transform.Position) < Nearby;
        }
    }

    public void OnTriggerEnter(Collider other)
    {
        KrMachine? machine = other.GetInParents<KrMachine>();
        if (!machine || machine != KrMachineManager.CurrentMachine || Clock.UnscaledNow < toldAt + Pause || IsBeingOpened) return;
        toldAt = Clock.UnscaledNow;
        KrUIWindowController.ShowMessageWindow(Reason, Seconds, MessageID);
    }
}
