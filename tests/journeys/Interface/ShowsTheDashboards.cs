using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// Pictures of a machine's HUD, driving and working, at noon, at dusk and by night with the lights on. To look through after a change:
/// "./journeys ShowsTheDashboards/Ostrin_E49_Excavator" shows one machine, --size=1920x1080 in another window.
/// </summary>
public sealed class ShowsTheDashboards : Journey
{
    public override bool IsLong => true;

    public override IEnumerable<string> Cases => Vehicles;

    protected override void Play()
    {
        TakeTheSeat();
        KrQualitySettings.StreetLamps = true;
        Pass(2);
        KrMachine machine = SitInCase();
        ShowAt(0.5f, "drives");
        SitBehindTheWindscreen(true);
        ShowAt(0.5f, "from the seat");
        SitBehindTheWindscreen(false);
        if (machine.HasMultipleStates())
        {
            machine.CycleThroughMachineStates();
            ShowAt(0.5f, "works");
            machine.CycleThroughMachineStates();
        }
        if (!machine.LightsWrapper!.HeadlightsEnabled) Tap(KeyCode.L);
        ShowAt(0.765f, "at dusk");
        ShowAt(0.9f, "by night");
        SitBehindTheWindscreen(true);
        ShowAt(0.9f, "from the seat by night");
        Tap(KeyCode.L);
        ShowAt(0.9f, "from the seat without lights");
    }

    private static void SitBehindTheWindscreen(bool inside)
    {
        KrCameraTarget? view = KrCameraManager.GetCameraTargets(KrMachineState.Undefined)
            .Find(view => view is KrCameraTargetInterieur == inside);
        if (view) KrCameraManager.SetCameraTarget(view, clearCurrentSelected: true);
    }

    private void ShowAt(float hour, string name)
    {
        KrVisualFxSystem.Instance.SetDaytime(hour, instant: true);
        Pass(0.7f);
        See(name);
    }
}
