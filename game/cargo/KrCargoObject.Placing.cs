namespace Kr;

public sealed partial class KrCargoObject
{
    /// <summary>Degrees from which on a piece can be put upright again.</summary>
    private const float TiltToReset = 40;

    /// <summary>Metres by which a piece is lifted before it is turned.</summary>
    private const float LiftToReset = 0.5f;

    /// <summary>Whoever holds the piece lets go.</summary>
    public void ForceDisconnect()
    {
        if (owningLoadingComponent.IsAlive()) owningLoadingComponent.ForceDisconnect(this);
        triggeredLoadingComponent = null;
    }

    /// <summary>Puts a tilted piece upright.</summary>
    public void ResetObject()
    {
        if (!CanBeReset(onlyCheckRotation: false)) return;
        float lift = data.IsDrillingCargo && cargoTrigger ? cargoTrigger!.Size.Z / 2 : LiftToReset;
        Quaternion upright = data.IsDrillingCargo ? Turn.Euler(-90, 0, 0) : Turn.Euler(0, Transform.LocalEuler.Y, 0);
        Transform.SetLocalPose(Transform.LocalPosition + new Vector3(0, lift, 0), upright);
    }

    /// <summary>It lies on its side, and no hook finds it until it is put upright.</summary>
    public bool HasToppled => cargoRef.IsFree && CanBeReset(onlyCheckRotation: false);

    private bool CanBeReset(bool onlyCheckRotation)
    {
        if (initState == CargoState.IsForceStatic) return false;
        if (!onlyCheckRotation && (IsFixated || IsForked || IsHooked)) return false;
        if (data.IsDrillingCargo) return Transform.Forward.Y < MathF.Cos(float.DegreesToRadians(TiltToReset)); // casings stand on their end
        Vector3 euler = Transform.Euler;
        return MathF.Abs(Signed(euler.X)) > TiltToReset || MathF.Abs(Signed(euler.Z)) > TiltToReset;
    }

    /// <summary>The same angle between -180 and 180 degrees.</summary>
    private static float Signed(float degrees) => MathF.IEEERemainder(degrees, 360);

    public void SetObject(Vector3 position, Quaternion rotation, SetObjectParams setParams, ResetObjectType setType)
    {
        // Also what lies loose on a truck: it would otherwise be driven about from afar.
        if (setParams.HasFlag(SetObjectParams.Clear) && owningLoadingComponent.IsAlive()) owningLoadingComponent.ForceDisconnect(this);
        if (cachedRB) cachedRB.Velocity = Vector3.Zero;
        Transform.SetPose(position, rotation);
        collisionSound.PlaySetSound();
    }
}
