using Kr.MachineSystem;

namespace Kr.TrafficSystem;

/// <summary>Fines a machine that passes a red light.</summary>
public partial class KrRedLightCharger : KrBehaviour
{
    /// <summary>Metres per second; nobody is fined for being pushed over the line.</summary>
    private const float Slowest = 1;

    /// <summary>Seconds in which a machine is fined once.</summary>
    private const double Pause = 10;

    private static readonly List<KrRedLightCharger> registered = [];

    private Vector3 lastFront;
    private double nextCharge;

    /// <summary>The body whose way through traffic lights counts.</summary>
    public Body? CachedRigidbody { get; set; }

    /// <summary>Begins to watch the body, or stops.</summary>
    public void HandleTriggerComponent(bool activate)
    {
        if (!activate) registered.Remove(this);
        else if (registered.AddIfNotContained(this)) lastFront = FindFront();
    }

    protected override void OnDestroy()
    {
        registered.Remove(this);
        base.OnDestroy();
    }

    /// <summary>To be called in each frame.</summary>
    internal static void CheckAll(TrafficLight[] lights)
    {
        foreach (KrRedLightCharger charger in registered) charger.Check(lights);
    }

    private void Check(TrafficLight[] lights)
    {
        if (!CachedRigidbody) return;
        Vector3 before = lastFront;
        lastFront = FindFront();
        if (!KrGameSettings.TrafficViolations || Clock.Now < nextCharge || CachedRigidbody.Velocity.Length() < Slowest) return;
        if (!Get<BoxCollider>() || GetInParents<KrMachine>() != KrMachineManager.CurrentMachine) return;
        foreach (TrafficLight light in lights)
        {
            if (!HasCrossed(light, before, lastFront) || light.Now != TrafficLight.Phase.Red) continue;
            nextCharge = Clock.Now + Pause;
            KrTrafficFines.ChargeRedLight();
            return;
        }
    }

    /// <summary>The line counts only for those who come from its own side.</summary>
    private static bool HasCrossed(TrafficLight light, Vector3 from, Vector3 to)
    {
        const float LongestStep = 3;
        if (!KrUtil.InRadius(light.Line.position, to, light.HalfLine + LongestStep)) return false;
        Quaternion back = Quaternion.Conjugate(light.Line.rotation);
        Vector3 before = Vector3.Transform(from - light.Line.position, back);
        Vector3 after = Vector3.Transform(to - light.Line.position, back);
        return before.Z < 0 && after.Z >= 0 && before.Z > -LongestStep && MathF.Abs(after.X) < light.HalfLine;
    }

    /// <summary>The middle of the machine's front.</summary>
    private Vector3 FindFront()
    {
        if (Get<BoxCollider>() is not { } box) return Transform.Position;
        return Transform.ToWorldPoint(box.Center + new Vector3(0, 0, box.Size.Z / 2));
    }
}
