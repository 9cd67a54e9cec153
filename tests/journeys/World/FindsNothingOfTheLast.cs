using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.Sound;
using Kr.UI;
using Kr.VisualFx;

namespace Journeys;

/// <summary>
/// Somebody leaves a company in the middle of something, and founds another: it is heard, seen and set as the very first one was.
/// </summary>
public sealed class FindsNothingOfTheLast : Journey
{
    private const string Haze = "HazeAndWind";

    /// <summary>Share of the haze after which its special sight comes within seconds.</summary>
    private const float SightIsNear = 0.425f;

    /// <summary>In what the player leaves.</summary>
    private static readonly (string Name, Action<FindsNothingOfTheLast> Enter)[] states =
    [
        ("a closed cab", static play => play.LookOutOfTheCab()),
        ("the map", static _ => KrUIManager.ShowMap(show: true, counterEnableHUD: true, playSound: false, fadeToBlack: false)),
        ("haze", static _ => StartHaze()),
        ("cruise control", static _ => KrGameSettings.CruiseControl = true),
        ("other options", static _ => ChangeAllOptions()),
        ("a helper at work", static _ => CallHelpers()),
        ("the vehicle hall", static play => play.VisitTheHall()),
    ];

    protected override bool IsSeen => false;

    protected override bool IsInOpenWorld => true;

    private static KrMachine Driven => KrMachineManager.CurrentMachine!;

    protected override void Play()
    {
        Dictionary<string, string> first = Found();
        var faults = new List<string>();
        foreach (var (name, enter) in states)
        {
            enter(this);
            Pass(1);
            KrAdministration.Instance.InitRestartGame(saveProfile: true);
            AwaitCompanies();
            KrProfileManager.DeleteProfile(KrProfileSlot.Slot01);
            Dictionary<string, string> next = Found();
            faults.AddRange(first.Keys.Where(what => first[what] != next[what])
                .Select(what => $"after {name}, {what}: {next[what]} in place of {first[what]}"));
        }
        Check(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Founds a company, and tells how the player finds it.</summary>
    private Dictionary<string, string> Found()
    {
        TakeTheSeat();
        Pass(6);
        KrSoundType[] groups = [KrSoundType.Vehicle, KrSoundType.Fx, KrSoundType.Environment, KrSoundType.Music];
        KrVisualFxSystem air = KrVisualFxSystem.Instance;
        return new()
        {
            ["tones"] = string.Join(' ', groups.Select(static group => $"{KrSoundManager.GetMixerGroup(group).Openness:0.00}")),
            ["options"] = KrGameSettings.DataInstance.ToString(),
            ["state"] = $"{KrAdministration.CurrentState} at {Clock.Scale}",
            ["weather"] = $"{air.haziness.intensity:0.0}, rain {air.rain.intensity:0.0}",
            ["sight in the haze"] = Scenes.FindAll<KrAnimationController>().Single().animations[2].Blocked ? "away" : "there",
            ["machines at work"] =
                $"{KrMachineManager.Instance.ActiveMachineData.Count(static machine => machine.machineInstance!.IsActive)}",
            ["parked cars"] = KrPoolManager.Instance.staticCarPoolActive ? "on" : "off",
            ["houses"] = KrPoolManager.Instance.SceneryPool.IsComplete ? $"{KrPoolManager.Instance.SceneryPool.Count}" : "missing",
            ["view"] = KrCameraManager.Instance.CurrentTarget!.Name,
            ["next offers"] = $"in {KrMissionGenerator.NextGenerationIn / 60:0.0} minutes",
        };
    }

    private void LookOutOfTheCab()
    {
        KrCameraTarget cab = Driven.CameraTargets.Values.SelectMany(static views => views)
            .First(static view => view is KrCameraTargetInterieur);
        KrCameraManager.Instance.SwitchCameraTarget(cab, clear: false);
        Until(static () => KrSoundManager.Instance.IsInCab, "the world is heard from the cab");
    }

    private static void StartHaze()
    {
        KrVisualFxSystem air = KrVisualFxSystem.Instance;
        air.StartAtmosphereSequence(Array.FindIndex(air.atmosphereSequences, static weather => weather.id == Haze), SightIsNear);
    }

    private static void ChangeAllOptions()
    {
        KrGameSettings.SteeringSensitivity = 9;
        KrGameSettings.InputMode = KrGameSettings.KrMachineInputMode.ISO;
        KrGameSettings.SpeedModel = KrGameSettings.KrSpeedModel.Mph;
        KrGameSettings.TrafficDensity = KrGameSettings.KrTrafficDensity.None;
        KrGameSettings.ReminderNotificationShowings = KrGameSettings.KrRepetitionSettings.Never;
    }

    private static void CallHelpers()
    {
        foreach (KrMachine.MachineData machine in KrMachineManager.Instance.ActiveMachineDataCopy)
            if (machine.machineInstance != Driven) machine.machineInstance!.ActivateAutoPilot(Driven.AutoPilotTarget!);
    }

    private void VisitTheHall()
    {
        KrUIManager.Instance.vehicleHallController.OpenVehicleHall(KrMachineManager.CurrentMachineData);
        Until(static () => KrAdministration.VehicleHallActive, "the hall is open", LoadingTime);
    }
}
