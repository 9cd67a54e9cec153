using System.Numerics;
using Kr.Engine;

namespace Journeys;

/// <summary>Shows a model's wheel where the physics has it.</summary>
internal sealed class RollingWheel : Component, ILateFrameHook
{
    private Wheel wheel = null!;

    /// <summary>Gives a wheel of a model its place in the physics: `sag` metres of its travel are used up at rest.</summary>
    public static Wheel Add(SceneObject shown, Body body, float load, float sag = 0.1f)
    {
        var mount = new SceneObject($"{shown.Name}Mount", body.Object) { Layer = 2 };
        Wheel wheel = mount.Add<Wheel>(w =>
        {
            w.Radius = shown.Get<MeshRenderer>()!.Mesh!.Bounds.Size.Y / 2;
            w.SpringRate = load / sag;
            w.DamperRate = load / sag * 0.08f;
        });
        mount.Transform.Position = shown.Transform.Position + Vector3.UnitY * (wheel.SuspensionDistance - sag);
        shown.Add<RollingWheel>(r => r.wheel = wheel);
        return wheel;
    }

    public void OnLateFrame()
    {
        wheel.GetPose(out Vector3 position, out Quaternion rotation);
        Transform.SetPose(position, rotation);
    }
}
