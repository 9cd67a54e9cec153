using System.Runtime.InteropServices;
using Kr.MachineSystem;

namespace Kr;

// What the player has to see. Whatever stands before that fades; only the ground doesn't, and the camera rises over it.
public partial class KrCameraManager
{
    /// <summary>Metres over the ground at which a machine is looked for, and the share of its length from there to an end.</summary>
    private const float OverGround = 1.5f, NearRear = 0.15f;

    /// <summary>Degrees between two angles that are tried.</summary>
    private const float TiltStep = 5;

    private readonly List<Vector3> seen = [];

    /// <summary>Where the machine works. A house that carries such a place stays, but for a gap where it hides the hook.</summary>
    private readonly List<Vector3> workplaces = [];
    private KrHookComponent? hookAtWork;

    /// <summary>Metres by which the camera stands farther right than straight before its target.</summary>
    private float beside;

    private Vector3 Aside => Vector3.Transform(beside * Vector3.UnitX, preCalcRotation);

    private void FindSeen(float deltaTime)
    {
        seen.Clear();
        workplaces.Clear();
        hookAtWork = null;
        if (CurrentTarget!.isStatic) return;
        KrMachine machine = CurrentTarget.machine;
        CurrentTarget.AddSeen(seen);
        workplaces.AddRange(seen);
        AddMachine(machine);
        if (machine.HasConnectedPassiveCoupling) AddMachine(machine.ConnectedPassiveMachine!);
        beside = KrGlide.Lerp(beside, FindBeside() * (1 - CurrentTarget.Closeness), 2 * deltaTime);
        foreach (KrHookComponent hook in machine.hookComponents)
        {
            hook.AddSeen(seen);
            hook.AddWorkplaces(workplaces);
            if (hook.IsStateActive) hookAtWork = hook;
        }
    }

    /// <summary>Metres by which the camera has to stand farther right, so that no panel covers the machine or what it works on.</summary>
    private float FindBeside()
    {
        const float AroundWork = 1.5f; // metres that belong to it
        if (workplaces.Count == 0) return 0;
        float width = 2 * MathF.Tan(float.DegreesToRadians(mainCamera!.FieldOfView / 2)) * Display.Width / Display.Height;
        Rect free = UI.KrUIHUDController.FreePart;
        float least = float.MinValue, most = float.MaxValue;
        foreach (Vector3 place in CollectionsMarshal.AsSpan(seen)[..(workplaces.Count + 1)]) // after these comes the machine's middle
        {
            Vector3 way = Vector3.Transform(place - CurrentTarget!.Transform.Position, Quaternion.Conjugate(preCalcRotation));
            float picture = width * MathF.Max(way.Z + Distance(zoomDistanceTarget), minCamDistance);
            least = MathF.Max(least, way.X + AroundWork - (free.XMax - 0.5f) * picture);
            most = MathF.Min(most, way.X - AroundWork - (free.X - 0.5f) * picture);
        }
        return least > most ? (least + most) / 2 : Math.Clamp(0, least, most); // without room for all, as much is missing on both sides
    }

    private void AddMachine(KrMachine machine)
    {
        Vector3[] corners = machine.MachineBounds;
        Vector3 front = (corners[0] + corners[1]) / 2, rear = (corners[2] + corners[3]) / 2;
        foreach (float way in (ReadOnlySpan<float>)[0.5f, NearRear, 1 - NearRear])
        {
            Vector3 place = Vector3.Lerp(rear, front, way) with { Y = OverGround };
            seen.Add(machine.GetPosition() + Vector3.Transform(place, machine.GetRotation()));
        }
    }

    /// <summary>Lets all fade that stands before it, from where the camera stands now.</summary>
    private void ClearView(float deltaTime)
    {
        if (externCameraActionActive || MapCameraActive || KrAdministration.VehicleHallActive || !CurrentTarget) seen.Clear();
        Vector3 eye = cameraPivot!.Position;
        if (seen.Count > 0 && CurrentTarget!.tool is { } tool) ShowTool(tool.Position);
        Engine.ClearView.Update(eye, CollectionsMarshal.AsSpan(seen), CollectionsMarshal.AsSpan(workplaces), deltaTime,
            hookAtWork ? hookAtWork.PlaceOfLoad : null, seen.Count > 0 && hookAtWork && hookAtWork.IsFreeFrom(eye));
    }

    /// <summary>Neither a thing nor a panel may stand before it.</summary>
    private void ShowTool(Vector3 place)
    {
        const float Around = 1; // metres
        seen.Add(place);
        Vector3 middle = mainCamera!.WorldToView(place);
        if (middle.Z <= 0) return;
        float size = Around / (middle.Z * MathF.Tan(float.DegreesToRadians(mainCamera.FieldOfView / 2))) * Display.Height;
        UI.KrUIHUDController.SeeThrough(new(middle.X * Display.Width - size / 2, middle.Y * Display.Height - size / 2, size, size));
    }

    /// <summary>The lowest angle from the wanted one on from which no ground hides anything, or as little as can be.</summary>
    private float RiseOverGround(float wanted)
    {
        Vector3 middle = LooksAt + Aside;
        float best = wanted, most = 0;
        for (float tilt = wanted; tilt <= maxTiltAngle; tilt += TiltStep)
        {
            float free = ShareSeen(middle, tilt);
            if (free < most + 0.01f) continue;
            best = tilt;
            most = free;
            if (free > 0.99f) break;
        }
        return best;
    }

    /// <summary>How much of the ways from there to a camera that looks down on a point leads through the open.</summary>
    private float ShareSeen(Vector3 middle, float tilt)
    {
        Quaternion look = Turn.Euler(tilt, Turn.ToEuler(preCalcRotation).Y, 0);
        Vector3 eye = middle - Vector3.Transform(Vector3.UnitZ * Distance(zoomDistanceTarget), look);
        float free = 0;
        foreach (Vector3 place in seen) free += 1 - cameraCollision!.SimpleCollision(place, eye) / Vector3.Distance(place, eye);
        return seen.Count > 0 ? free / seen.Count : 1;
    }
}
