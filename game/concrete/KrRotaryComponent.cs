using Kr.Sound;

namespace Kr.MachineSystem;

/// <summary>Turns a part about its own z axis, also while the machine rests: a mixer's drum.</summary>
public sealed class KrRotaryComponent : KrMachineComponent
{
    /// <summary>Share of the missing speed that the part gains in a second.</summary>
    public float speedChangeRate = 1;

    public readonly KrComponentSoundDataHodler soundData = new();

    private float currentSpeed, targetSpeed;

    /// <summary>Degrees per second.</summary>
    public float TargetSpeed { set => targetSpeed = value; }

    public override void InitComponent() => TurnWhileResting(!IsStateActive);

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState) => TurnWhileResting(!IsStateActive);

    /// <summary>A resting machine does not call its parts.</summary>
    private void TurnWhileResting(bool rests)
    {
        if (rests) RegisterForUpdate(KrMachineManager.Instance);
        else UnregisterFromUpdate();
    }

    public override void UpdateComponent() => Rotate();

    public override void OnUpdate() => Rotate();

    public void Rotate()
    {
        currentSpeed = float.Lerp(currentSpeed, targetSpeed, MathF.Min(1, Clock.Delta * speedChangeRate));
        soundData.soundVelocity = MathF.Abs(currentSpeed);
        if (MathF.Abs(currentSpeed) < 0.001f) return;
        Transform.LocalRotation *= Turn.About(Vector3.UnitZ, currentSpeed * Clock.Delta);
    }

    public override void FixedUpdateComponent() => soundData.ProcessAudio();

    public override void ResetComponent(ResetObjectType setType) => Transform.LocalRotation = Quaternion.Identity;

    public override void OnSelfDestruct() => UnregisterFromUpdate();
}
