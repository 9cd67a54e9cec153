using Kr.Core;
using Kr.Events;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.TrafficSystem;
using Kr.UI;
using Kr.VisualFx;

namespace Kr;

/// <summary>Cameras at the roadside: whoever passes one too fast is pictured and pays, if the player wants traffic rules.</summary>
public sealed class KrSpeedTraps
{
    /// <param name="camera">The lens, which looks at those who come.</param>
    /// <param name="bounds">The piece of road that it watches.</param>
    /// <param name="limit">Km/h.</param>
    public sealed record Trap(string uid, KrPoint camera, Vector3[] bounds, float limit);

    /// <summary>Km/h that are forgiven, and seconds until a camera is ready again.</summary>
    private const float Tolerance = 3, Rest = 8;

    private const float FlashSeconds = 0.12f;

    /// <summary>Content sets them.</summary>
    public Trap[] traps = [];

    private double readyAt;

    public void Init()
    {
        readyAt = 0;
        foreach (Trap trap in traps)
            KrLocationManager.RegisterLocation(new KrLocation
            {
                type = KrLocationType.SpeedTrap,
                checkType = KrLocation.CheckForTypes.Machines,
                uid = trap.uid,
                bounds = trap.bounds,
                center = trap.bounds.Aggregate(Vector3.Zero, static (sum, corner) => sum + corner) / trap.bounds.Length,
                checkRadius = 25,
            });
        KrEvents.MachineLocationToggle += OnMachineToggle;
    }

    public void Stop()
    {
        KrEvents.MachineLocationToggle -= OnMachineToggle;
        foreach (Trap trap in traps) KrLocationManager.UnregisterLocation(trap.uid);
    }

    /// <summary>What a speed costs; 0 for one that is allowed.</summary>
    public static int ChargeFor(float speed, float limit) =>
        speed > limit + Tolerance ? (int)MathF.Round((speed - limit) * KrBalancingManager.Instance.SpeedingChargePerKmH) : 0;

    private void OnMachineToggle(KrMachineLocationToggleArgs args)
    {
        if (!args.value || !KrGameSettings.TrafficViolations || Clock.Now < readyAt) return;
        KrMachine? machine = args.machineData.machineInstance;
        if (!machine || machine != KrMachineManager.CurrentMachine) return;
        if (Array.Find(traps, trap => trap.uid == args.location.uid) is not { } met) return;
        int charge = ChargeFor(machine.AbsCurrentSpeed, met.limit);
        if (charge == 0) return;
        readyAt = Clock.Now + Rest;
        string told = KrText.speedTrap.Translate($"{machine.AbsCurrentSpeed:0}", $"{met.limit:0}", MoneyText.Plain(charge));
        KrTrafficFines.ChargeSpeeding(charge, told);
        Flash(met.camera);
    }

    private static void Flash(KrPoint camera)
    {
        if (KrQuellumPool.Borrow(FlareType.SpeedTrapFlash) is not { } flash || !flash) return;
        flash.Transform.SetPose(camera.position, camera.rotation);
        flash.Enabled = true;
        flash.OnFixedUpdateOcclusion(); // it is over before its turn would come
        KrLocationManager.Instance.StartRoutine(PutOut(flash));
    }

    private static System.Collections.IEnumerator PutOut(KrQuellumReference flash)
    {
        yield return Wait.RealSeconds(FlashSeconds);
        KrQuellumPool.GiveBack(FlareType.SpeedTrapFlash, flash);
    }
}
