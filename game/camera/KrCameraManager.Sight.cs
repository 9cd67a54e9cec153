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

    /// <summary>How far round a tool the machine's own cab gives way, by the machine's width.</summary>
    private const float AroundTool = 0.7f;

    private readonly List<Vector3> seen = [];

    /// <summary>Where the machine works. A house that carries such a place stays, except for a gap where it hides the hook.</summary>
    private readonly List<Vector3> workplaces = [];

    private void FindSeen()
    {
        seen.Clear();
        workplaces.Clear();
        if (CurrentTarget!.isStatic) return;
        KrMachine machine = CurrentTarget.machine;
        CurrentTarget.AddSeen(seen);
        workplaces.AddRange(seen);
        AddMachine(machine);
        if (machine.HasConnectedPassiveCoupling) AddMachine(machine.ConnectedPassiveMachine!);
        foreach (KrHookComponent hook in machine.hookComponents)
        {
            hook.AddSeen(seen);
            hook.AddWorkplaces(workplaces);
        }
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

    /// <summary>Lets all fade that stands before what is in the picture, from where the camera stands now.</summary>
    private void ClearView(float deltaTime)
    {
        if (externCameraActionActive || MapCameraActive || KrAdministration.VehicleHallActive || !CurrentTarget) seen.Clear();
        Vector3 eye = cameraPivot!.Position;
        KrHookComponent? hook = seen.Count > 0
            ? Array.FindLast(CurrentTarget!.machine.hookComponents, static hook => hook.IsStateActive) : null;
        Engine.ClearView.Tool = seen.Count > 0 && CurrentTarget!.tool is { } tool ? ShowTool(tool.Position) : default;
        Engine.ClearView.Update(eye, CollectionsMarshal.AsSpan(seen), CollectionsMarshal.AsSpan(workplaces), deltaTime,
            hook ? hook.PlaceOfLoad : null, hook && hook.IsFreeFrom(eye), mainCamera!.Frustum);
    }

    /// <summary>Neither a thing nor a panel may stand before it, nor the machine's own cab.</summary>
    /// <returns>Its place, and how far round it the cab gives way.</returns>
    private Vector4 ShowTool(Vector3 place)
    {
        seen.Add(place);
        Vector3 middle = mainCamera!.WorldToView(place);
        if (middle.Z <= 0) return default;
        float metre = Display.Height / (middle.Z * MathF.Tan(float.DegreesToRadians(mainCamera.FieldOfView / 2)));
        float size = Engine.ClearView.AroundPlace * metre;
        UI.KrUIHUDController.SeeThrough(new(middle.X * Display.Width - size / 2, middle.Y * Display.Height - size / 2, size, size));
        Vector3[] corners = CurrentTarget!.machine.MachineBounds;
        return new(place, AroundTool * Vector3.Distance(corners[0], corners[1]));
    }

    /// <summary>The lowest angle from the wanted one on from which no ground hides anything, or as little as can be.</summary>
    private float RiseOverGround(float wanted)
    {
        Vector3 middle = LooksAt;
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
