using Kr.Sound;

namespace Kr.MachineSystem;

// Throwing the earth off: the auger jerks to and fro until it is empty.
public partial class KrDrillingComponent
{
    private enum ShakeDirection { None = 0, Left = 1, Right = 2 }

    private const float Shake = 68; // degrees between the two ends of the jerk
    private const float StrikesAbove = 0.7f, StrikesBelow = 0.3f; // shares of it at which the auger strikes

    /// <summary>Jerks per second.</summary>
    public float shakeSpeed = 2;

    private Quaternion lerpStart = Quaternion.Identity, lerpEnd = Quaternion.Identity;
    private ShakeDirection lastShakeDir;
    private bool isUnloading;

    public bool IsUnloading => isUnloading;

    /// <summary>The auger holds earth.</summary>
    public bool CanUnload => FillState > 0;

    /// <summary>The auger hangs free: no pipe is in the way, and it isn't in the ground.</summary>
    /// <param name="updateInTerrainFlag">Looks first whether it is still in the ground.</param>
    public bool CanUnloadBeTriggered(bool updateInTerrainFlag)
    {
        if (drillingPipeConnecter && drillingPipeConnecter.HasConnectedCargo) return false;
        if (updateInTerrainFlag) CheckInTerrain(WorldTerrainCheckPosition, augerSize);
        return !isInTerrain;
    }

    /// <summary>Begins to throw the earth off, if that is possible now, or stops.</summary>
    public void Unload(bool value)
    {
        if (!value) isUnloading = false;
        else if (CanUnloadBeTriggered(updateInTerrainFlag: true)) isUnloading = true;
    }

    public void StopUnloading()
    {
        if (!isUnloading) return;
        unloadingMsgShown = false;
        isUnloading = false;
        if (unloadComponent) unloadComponent.Unload(false);
    }

    private void ThrowOff()
    {
        if (!isUnloading)
        {
            lastShakeDir = ShakeDirection.None;
            if (unloadComponent) unloadComponent.Unload(false);
            lerpStart = lerpEnd = Quaternion.Identity;
            return;
        }
        if (lerpStart == lerpEnd)
        {
            lerpStart = Transform.LocalRotation;
            lerpEnd = lerpStart * Turn.Euler(0, 0, Shake);
        }
        float share = 1 - MathF.Abs((float)(Clock.Now * shakeSpeed % 2) - 1);
        Transform.LocalRotation = Quaternion.Slerp(lerpStart, lerpEnd, share);
        Strike(share);
        if (fillAmount <= 0 || !unloadComponent) StopUnloading();
        else unloadComponent.Unload(true);
    }

    private void Strike(float share)
    {
        ShakeDirection next = lastShakeDir switch
        {
            ShakeDirection.None => ShakeDirection.Left,
            ShakeDirection.Right when share > StrikesAbove => ShakeDirection.Left,
            ShakeDirection.Left when share < StrikesBelow => ShakeDirection.Right,
            _ => lastShakeDir,
        };
        if (next == lastShakeDir) return;
        lastShakeDir = next;
        soundData.DispatchSoundEvent(SoundEvent.Hit);
    }

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState) => StopUnloading();

    public override void OnSetMachine(SetObjectParams setParams, ResetObjectType setType) => StopUnloading();
}
