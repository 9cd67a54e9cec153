/*
 * Digs with fixed key presses, reaches out over asphalt with the same keys, and then drives a
 * small excavator into a prepared hole and back out. Work sets the current machine down and brings
 * it into its working state, which ReachOut and Dig need. DriveIntoTheHole replaces the machine by
 * a smaller one in its driving state, so it comes last.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>
/// Somebody who has never dug presses a few keys of the excavator, one after the other: the ground bears the bucket, and still it comes up
/// full. Where nothing can be dug, the game says so. Whoever drives into the hole comes out of it again.
/// </summary>
public sealed class DigsLikeANewcomer : Journey
{
    /// <summary>
    /// The field's south-west corner at the height of the yard, from which the digging places and
    /// depths are measured.
    /// </summary>
    private static readonly Vector3 field = Yard.Middle + new Vector3(Yard.Field.West, 0, Yard.Field.South);

    private KrMachine machine = null!;
    private KrDiggingComponent bucket = null!;

    protected override void Play()
    {
        TakeTheSeat();
        machine = SitIn(KrMachine.MachineID.Ostrin_E49_Excavator);
        bucket = machine.GetInChildren<KrDiggingComponent>()!;
        Work(field + new Vector3(13.5f, 0.1f, 10));
        Dig();
        Work(Yard.Middle + new Vector3(-10, 0.1f, -12));
        ReachOut();
        Picture("asphalt");
        DriveIntoTheHole();
    }

    private void Work(Vector3 place)
    {
        machine.SetObject(place, Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
        // Tab is tapped only from another state, since it would otherwise leave the working state.
        if (machine.currentMachineState != KrMachineState.Function1) Tap(KeyCode.Tab);
        Until(() => machine.currentMachineState == KrMachineState.Function1, "the excavator works");
        Pass(1);
    }

    private void Dig()
    {
        ReachOut();
        // The lowest tooth decides: with the field at 0 and that tooth at -0.5, the depth is 0.5
        // m.
        float depth = field.Y - bucket.earthCheckPoints.Min(tooth => bucket.Transform.ToWorldPoint(tooth).Y);
        Check(depth is > 0.2f and < 0.8f, $"the teeth are a little way in the ground, not {depth} m");
        Picture("cuts");
        Hold(KeyCode.D, 1);
        Picture("swings");
        Hold(KeyCode.S, 2.5f);
        Hold(KeyCode.LeftArrow, 2);
        Picture("full");
        Check(bucket.FillState > 0.8f, $"the bucket is full ({bucket.FillState})");
        Hold(KeyCode.UpArrow, 2);
        Check(bucket.Transform.Position.Y > field.Y + 3, "the bucket comes up");
    }

    /// <summary>
    /// Boom, stick and bucket get the same timed keys on soil and on asphalt, so the ground alone
    /// makes the difference.
    /// </summary>
    private void ReachOut()
    {
        Hold(KeyCode.W, 2.5f);
        Hold(KeyCode.RightArrow, 1.5f);
        Hold(KeyCode.DownArrow, 3);
    }

    private void DriveIntoTheHole()
    {
        const float Before = 3.2f, Clear = 2.5f, MostSeconds = 10;
        Vector3 hole = field + new Vector3(30, 0, 15);
        LeaveAHole(hole);
        // Heading 0 looks along Z, and the machine stands 3.2 m before the hole on that axis, so W
        // leads straight in.
        Spawn(KrMachine.MachineID.Kobbin_E05_CompactExcavator, hole - Before * Vector3.UnitZ, heading: 0);
        Step();
        machine = SitIn(KrMachine.MachineID.Kobbin_E05_CompactExcavator);
        if (machine.currentMachineState != KrMachineState.Drive) Tap(KeyCode.Tab);
        Until(() => machine.currentMachineState == KrMachineState.Drive, "the small excavator drives");
        foreach (float seconds in new[] { 3, 3.75f, 4.5f })
        {
            // Each try begins at the same spot, so the seconds alone decide how far in it gets.
            machine.SetObject(hole - Before * Vector3.UnitZ, Quaternion.Identity, SetObjectParams.Reset, ResetObjectType.SetPosition);
            Pass(1);
            Hold(KeyCode.W, seconds);
            Picture($"in the hole after {seconds} s");
            Press(KeyCode.S);
            // S stays pressed while this waits. 2.5 m is less than the 3.2 m of the start, so the
            // excavator needn't come all the way back.
            Until(() => Vector3.Distance(machine.GetPosition(), hole) > Clear, $"it has left the hole, {seconds} s deep", MostSeconds);
            Release(KeyCode.S);
        }
    }

    /// <summary>As a small bucket leaves it half done: knee-deep on one side, uneven on the other, with a ridge of crumbs behind.</summary>
    private static void LeaveAHole(Vector3 middle)
    {
        const float Half = 0.9f, Behind = 1.3f, Deep = -0.35f, Shallow = -0.2f, Ridge = 0.25f;
        const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
        for (float x = -Half; x <= Half; x += Texel)
            for (float z = -Half; z <= Behind; z += Texel)
            {
                // Behind z = 0.9 the ridge rises by 0.25 m. Within the hole the half with negative
                // x sinks by 0.35, and the other by 0.2 where z is above 0 and not at all
                // elsewhere: (0.5, 0.5) gives -0.2, (0.5, -0.5) gives 0.
                float change = z > Half ? Ridge : x < 0 ? Deep : z > 0 ? Shallow : 0;
                KrTerrainManager.SetHeightDeltaAtWorldPosition(middle + new Vector3(x, 0, z), change, GroundType.SOIL, true);
            }
    }
}
