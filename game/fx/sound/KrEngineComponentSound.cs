using Kr.MachineSystem;

namespace Kr.Sound;

/// <summary>Makes the engine sound as if a working part loaded it.</summary>
public sealed class KrEngineComponentSound : KrComponentSound
{
    /// <summary>Added speed and torque, as shares of the engine's, over how hard the part works.</summary>
    public Curve rpmCurve = Curve.Linear(0, 0, 1, 0.35f), torqueCurve = Curve.Linear(0, 0, 1, 0.7f);

    public float rpmChangeRate = 1, torqueChangeRate = 1;
    private float currentRpmVal, currentTorqueVal;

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
        float rpmTarget = playWasTriggered ? rpmCurve.Evaluate(currentAudioFactor) : 0;
        float torqueTarget = playWasTriggered ? torqueCurve.Evaluate(currentAudioFactor) : 0;
        currentRpmVal = float.Lerp(currentRpmVal, rpmTarget, Math.Clamp(Clock.Step * rpmChangeRate, 0, 1));
        currentTorqueVal = float.Lerp(currentTorqueVal, torqueTarget, Math.Clamp(Clock.Step * torqueChangeRate, 0, 1));
        controller.data[KrVehicleChannel.AddedRpm] = (int)(range * currentRpmVal * 1000);
        controller.data[KrVehicleChannel.AddedTorque] = (int)(torque * currentTorqueVal * 1000);
    }

    /// <summary>Does nothing: the sound stays where the engine sits.</summary>
    public override void SetPosition(Vector3 soundPosition) { }
}
