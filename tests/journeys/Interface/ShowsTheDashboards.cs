using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// Pictures of the HUD of every machine, driving and working, at noon, at dusk and by night with the lights on. To look through after a
/// change.
/// </summary>
public sealed class ShowsTheDashboards : Journey
{
    public override bool IsLong => true;

    public override (int Width, int Height) WindowSize =>
        Environment.GetEnvironmentVariable("SIZE")?.Split('x') is [var width, var height]
            ? (int.Parse(width), int.Parse(height))
            : base.WindowSize;

    protected override void Play()
    {
        TakeTheSeat();
        KrQualitySettings.StreetLamps = true;
        Pass(2);
        foreach (KrMachine machine in Scenes.FindAll<KrMachine>().Where(static m => m is KrVehicle).ToArray())
        {
            SitIn(machine.data.machineID);
            if (Environment.GetEnvironmentVariable("ONLY") is { } wanted
                && !machine.data.machineID.ToString().Contains(wanted, StringComparison.Ordinal))
                continue;
            string name = machine.data.machineID.ToString();
            ShowAt(0.5f, $"{name} drives");
            SitBehindTheWindscreen(true);
            ShowAt(0.5f, $"{name} from the seat");
            SitBehindTheWindscreen(false);
            if (machine.HasMultipleStates())
            {
                machine.CycleThroughMachineStates();
                ShowAt(0.5f, $"{name} works");
                machine.CycleThroughMachineStates();
            }
            if (!machine.LightsWrapper!.HeadlightsEnabled) Tap(KeyCode.L);
            ShowAt(0.765f, $"{name} at dusk");
            ShowAt(0.9f, $"{name} by night");
        }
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
