using Kr.MachineSystem;

namespace Kr.Sound;

/// <summary>Makes the engine sound as if a working part loaded it.</summary>
public sealed class KrEngineComponentSound : KrComponentSound
{
    /// <summary>Added speed and torque, as shares of the engine's, over how hard the part works.</summary>
    public Curve rpmCurve = Curve.Linear(0, 0, 1, 0.35f), torqueCurve = Curve.Linear(0, 0, 1, 0.7f);

    public float rpmChangeRate = 1, torqueChangeRate = 1;

    /// <summary>Seconds for which an engine keeps its working speed when the levers rest. While driving it obeys the pedals.</summary>
    public float speedHoldTime;

    private float currentRpmVal, currentTorqueVal, workingRpmVal;
    private double lastPlayTime = double.NegativeInfinity;

    protected override void UpdateAudioSource()
    {
        KrVehicleBase? controller = machine.machineController;
        if (!controller) return;
        (float range, float torque) = controller switch
        {
            KrVehicleController wheeled => (wheeled.maxRpm - wheeled.idleRpm, wheeled.peakRpmTorque),
            KrTrackController tracked => (tracked.peakRpm - tracked.soundIdleRpm, tracked.peakTorque),
            _ => (0, 0),
        };
        if (playWasTriggered)
        {
            workingRpmVal = rpmCurve.Evaluate(currentAudioFactor);
            lastPlayTime = Clock.Now;
        }
        float rpmTarget = playWasTriggered || HoldsSpeed ? workingRpmVal : 0;
        float torqueTarget = playWasTriggered ? torqueCurve.Evaluate(currentAudioFactor) : 0;
        currentRpmVal = float.Lerp(currentRpmVal, rpmTarget, Math.Clamp(Clock.Step * rpmChangeRate, 0, 1));
        currentTorqueVal = float.Lerp(currentTorqueVal, torqueTarget, Math.Clamp(Clock.Step * torqueChangeRate, 0, 1));
        Demand(controller, KrVehicleChannel.AddedRpm, range * currentRpmVal);
        Demand(controller, KrVehicleChannel.AddedTorque, torque * currentTorqueVal);
    }

    private bool HoldsSpeed => machine.currentMachineState != KrMachineState.Drive && Clock.Now < lastPlayTime + speedHoldTime;

    /// <summary>A tool at the arm loads the same engine as the arm itself: the harder of them counts.</summary>
    private static void Demand(KrVehicleBase controller, KrVehicleChannel channel, float value) =>
        controller.data[channel] = Math.Max(controller.data[channel], (int)(value * 1000));

    /// <summary>Does nothing: the sound stays where the engine sits.</summary>
    public override void SetPosition(Vector3 soundPosition) { }
}
