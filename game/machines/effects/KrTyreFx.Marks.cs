using Kr.VisualFx;

namespace Kr.MachineSystem;

// Marks on hard ground. Each wheel's marks are one strip; where nothing is seen of it, it is transparent.
public sealed partial class KrTyreFx
{
    /// <summary>Tells whether the wheel leaves a mark.</summary>
    private bool RollOnRoad(ref AditionalWheelData wheel, int i)
    {
        KrWheelState state = wheel.wheelState;
        wheel.dirtAmount = MathF.Max(0, wheel.dirtAmount - Clock.Delta * DIRT_DECREASE_ON_ASPHALT);
        float skid = 0;
        Color32 color = Color.White;
        if (!hasTracks)
        {
            var touch = new RayHit { Collider = state.wheelCol.Ground!, Point = state.wheelCol.ContactPoint };
            KrSurfaceType surface = KrSceneColliderReference.GetSurface(touch);
            wheelParticles[i].DoMud(state.wheelCol.AngularVelocity, wheel.dirtAmount);
            wheelParticles[i].DoDust(state.wheelCol.AngularVelocity, surface == KrSurfaceType.SAND ? KrRain.Dryness : 0);
            if (surface is KrSurfaceType.SAND or KrSurfaceType.GRASS) return false;
            skid = KrMath.InverseLerp(skidMinSlip, skidMaxSlip, state.combinedTireSlip * state.weightRatio);
            color = wheel.dirtAmount > 0 ? Color.Mix(Color.White, Color.Black, skid) : Color.Black;
        }
        else if (i != 0 && i != wheelData.Length / 2) return false;
        if (wheel.dirtAmount <= 0 && skid <= 0) return false;

        Vector3 at = state.wheelCol.ContactPoint, up = state.wheelCol.ContactNormal;
        if (vehicleSkidmarks is null || Vector3.DistanceSquared(at, wheel.lastWheelPosition) <= minDistance * minDistance) return true;
        if (!wheel.didDraw) wheel.lastSkidMarkIndex = DrawInvisibleMark(at - state.wheelCol.Transform.Forward * 0.1f, up, -1);
        wheel.lastSkidMarkIndex = vehicleSkidmarks.AddSkidMark(at, up, Math.Clamp(wheel.dirtAmount + skid, 0, 1), tyreWidth,
            wheel.lastSkidMarkIndex, color);
        wheel.lastWheelPosition = at;
        return true;
    }

    public int DrawInvisibleMark(Vector3 position, Vector3 normal, int lastIndex) =>
        vehicleSkidmarks?.AddSkidMark(position, normal, 0, tyreWidth, lastIndex, Color.White) ?? -1;

    private void EndMark(ref AditionalWheelData wheel)
    {
        Wheel on = wheel.wheelState.wheelCol;
        Vector3 at = on.IsGrounded ? on.ContactPoint : wheel.lastWheelPosition;
        wheel.lastSkidMarkIndex = DrawInvisibleMark(at + on.Transform.Forward * 0.1f, Vector3.UnitY, wheel.lastSkidMarkIndex);
        wheel.lastWheelPosition = at;
    }
}
