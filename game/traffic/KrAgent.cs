using Kr.MachineSystem;

namespace Kr.TrafficSystem;

/// <summary>Somebody who walks the pavements, turns back at building sites and steps aside for machines.</summary>
public sealed class KrAgent : KrBehaviour
{
    /// <summary>Metres: how far people stay apart sideways, and how near a machine may come.</summary>
    private const float Side = 0.3f, Shy = 1.6f;

    /// <summary>Seconds of a machine's way in which nobody wants to stand.</summary>
    private const float ShySeconds = 0.6f;

    /// <summary>Metres up to which their limbs can be seen to move.</summary>
    private const float LimbsSeenFrom = 90;

    private const float Turning = 8, LooksAhead = 3;

    /// <summary>Poses the limbs for so many metres walked.</summary>
    public Action<float> walk = static _ => { };

    /// <summary>Poses the limbs of whoever has worked at one place for so many seconds.</summary>
    public Action<float> work = static _ => { };

    private MeshRenderer[] parts = [];
    private KrPath path = null!;
    private Vector3 aside;
    private float distance, walked, pace, side, worked, stays;
    private int way;

    protected override void OnCreate()
    {
        base.OnCreate();
        parts = [.. Object.GetAllInChildren<MeshRenderer>(includeInactive: true)];
    }

    internal void Begin(KrPath start, int point, FastRandom chance)
    {
        path = start;
        distance = start.DistanceTo(point);
        way = chance.NextBool() ? 1 : -1;
        pace = chance.Between(0.95f, 1.4f);
        side = chance.Between(-Side, Side);
        aside = Vector3.Zero;
        stays = 0;
        Object.SetActive(true);
        bool hasShadow = KrQualitySettings.Shadow;
        foreach (MeshRenderer part in parts) part.Shadows = hasShadow ? ShadowCasting.On : ShadowCasting.Off;
        Transform.SetPose(path.At(distance), Turn.Look(Ahead));
    }

    private Vector3 Ahead => (path.At(distance + 0.5f) - path.At(distance - 0.5f)) * way;

    internal void Move(float time, KrMachine? machine, bool[] blocked)
    {
        if (time <= 0) return;
        bool works = stays > 0;
        if (works) Work(time);
        else Walk(time, blocked);
        Vector3 ahead = Ahead;
        Vector3 place = path.At(distance) + Vector3.Normalize(new Vector3(ahead.Z, 0, -ahead.X)) * (side + Side);
        StepAside(machine, place, time);
        Quaternion turn = Turn.Look(ahead with { Y = 0 });
        Transform.SetPose(place + aside, Quaternion.Slerp(Transform.Rotation, turn, Math.Min(1, Turning * time)));
        if (!KrUtil.InRadius(KrCameraManager.CameraPositionBuffered, place, LimbsSeenFrom)) return;
        if (works) work(worked);
        else walk(walked);
    }

    private void Walk(float time, bool[] blocked)
    {
        float step = pace * time;
        distance += way * step;
        walked += step;
        if (distance < 0 || distance > path.Length) GoOn();
        else if (blocked[path.firstPoint + path.IndexAt(distance + way * LooksAhead)]) way = -way;
    }

    private void Work(float time)
    {
        worked += time;
        stays -= time;
        if (stays <= 0) way = -way;
    }

    /// <summary>Takes the next path where this one ends.</summary>
    private void GoOn()
    {
        KrPath.Link? link = way > 0 ? path.afterEnd : path.beforeStart;
        if (link is not { } next)
        {
            distance = Math.Clamp(distance, 0, path.Length);
            stays = path.stay;
            if (stays == 0) way = -way;
            return;
        }
        path = next.Path;
        distance = next.ComesToEnd ? path.Length : 0;
        way = next.ComesToEnd ? -1 : 1;
    }

    /// <summary>Nobody is run over: people are out of the way before a machine is there, and go back when it has gone.</summary>
    private void StepAside(KrMachine? machine, Vector3 place, float time)
    {
        aside *= Math.Max(0, 1 - time);
        if (!machine || !machine.machineTrigger || !KrUtil.InRadius(machine.GetPosition(), place, 20)) return;
        BoxCollider box = machine.machineTrigger;
        Vector3 half = box.Size / 2;
        Vector3 local = box.Transform.ToLocalPoint(place + aside) - box.Center;
        Vector3 nearest = Vector3.Clamp(local, -half, half);
        Vector3 off = (local - nearest) with { Y = 0 };
        float needed = Shy + ShySeconds * Math.Abs(machine.AbsCurrentSpeed) / 3.6f;
        float gap = off.Length();
        if (gap >= needed) return;
        // Whoever is inside already leaves by the nearer side.
        Vector3 direction = gap > 0.01f ? off / gap : new Vector3(MathF.CopySign(1, local.X), 0, 0);
        float missing = gap > 0.01f ? needed - gap : half.X - Math.Abs(local.X) + needed;
        Vector3 push = Vector3.Transform(direction * missing, box.Transform.Rotation);
        aside += push with { Y = 0 };
    }
}
