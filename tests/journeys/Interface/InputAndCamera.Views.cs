/*
 * Measures how the camera behaves and fails the journey when the view jerks or cuts into
 * something. Shunt compares the eye's movement from frame to frame while keys drive the machine to
 * and fro. LookAround takes a picture from each camera target, and KeepClear sets the machine
 * before a wall and in a pit, where TurnRound drags the mouse and tests the near plane after each
 * move. Shunt, LookAround and KeepClear place the current machine themselves, so none relies on
 * where the one before left it.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

// The camera.
public sealed partial class InputAndCamera
{
    private static Camera View => KrCameraManager.CurrentCamera!;

    /// <summary>To and fro between the parked machines, as one does at a heap: the view follows without a jerk.</summary>
    private void Shunt()
    {
        Put(Yard.Middle + new Vector3(-16, 0, -14), 90);
        Pass(2);
        Transform eye = View.Transform, body = Machine.MainTransform!;
        (Vector3 Place, Quaternion Turn) last = (eye.Position - body.Position, eye.Rotation);
        // way and angle hold the last frame's movement, jerk and twist the largest change between
        // two such movements. A steady swing costs nothing, while 0.30 m followed by 0.35 m gives
        // a jerk of 0.05.
        float way = 0, jerk = 0, angle = 0, twist = 0;
        foreach (KeyCode[] keys in new KeyCode[][] { [KeyCode.W, KeyCode.D], [KeyCode.S, KeyCode.A], [KeyCode.W], [KeyCode.S, KeyCode.D],
            [KeyCode.W, KeyCode.A] })
        {
            foreach (KeyCode key in keys) Press(key);
            for (int i = 0; i < 100; i++)
            {
                Step();
                float moved = (eye.Position - body.Position - last.Place).Length(), turned = Turn.Angle(last.Turn, eye.Rotation);
                jerk = MathF.Max(jerk, MathF.Abs(moved - way));
                twist = MathF.Max(twist, MathF.Abs(turned - angle));
                last = (eye.Position - body.Position, eye.Rotation);
                way = moved;
                angle = turned;
            }
            foreach (KeyCode key in keys) Release(key);
        }
        Check(jerk < 0.1f && twist < 0.6f,
            $"the view follows without a jerk (from frame to frame its way changes by {jerk} m, its turn by {twist} degrees)");
    }

    private void LookAround()
    {
        Put(field + new Vector3(40, 0, 8), -20);
        foreach (KrMachineState state in new[] { KrMachineState.Drive, KrMachineState.Function1 })
        {
            Machine.SetMachineState(state);
            foreach (KrCameraTarget view in KrCameraManager.GetCameraTargets(state).ToArray())
            {
                KrCameraManager.SetCameraTarget(view, clearCurrentSelected: true);
                Pass(1.5f);
                // The slice cuts the 14 letters of the prefix off the type's name, so each
                // target's type name must be at least that long.
                Picture($"{state} {view.GetType().Name["KrCameraTarget".Length..]}");
            }
        }
        Machine.SetMachineState(KrMachineState.Drive);
        KrCameraManager.SetCameraTarget(KrCameraManager.GetCameraTargets(KrMachineState.Drive)[0], clearCurrentSelected: true);
    }

    /// <summary>With its back to the hall, and at the bottom of a pit, the mouse turns the view round the machine.</summary>
    private void KeepClear()
    {
        Put(Yard.Middle + new Vector3(-12, 0, 23), 180);
        Pass(2);
        Picture("wall");
        TurnRound("wall");

        // Three metres deep, and not much longer than the machine.
        Vector3 pit = field + new Vector3(25, 0, 25);
        const float Step = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
        // The depth grows by 2 m for each metre from the rim and stops at 3 m: at x = 6, z = 0 it
        // is 2 m, and from 1.5 m inwards the floor is flat.
        for (float x = -7; x <= 7; x += Step)
            for (float z = -9; z <= 9; z += Step)
                KrTerrainManager.SetHeightDeltaAtWorldPosition(pit + new Vector3(x, 0, z),
                    -Math.Clamp(2 * MathF.Min(7 - MathF.Abs(x), 9 - MathF.Abs(z)), 0, 3), true);
        Pass(0.5f);
        Put(pit - new Vector3(0, 3, 2), 0);
        Pass(2);
        Picture("pit");
        TurnRound("pit");
    }

    private void TurnRound(string place)
    {
        int inside = 0;
        float deepest = 0;
        for (int turn = 0; turn < 6; turn++)
        {
            // Also from low down and from above.
            float rise = turn switch { 2 => -8, 4 => 8, _ => 0 };
            // The pointer goes back to its start while the button is up, so the way back is not
            // part of a drag.
            PointAt(new(500, 360));
            Press(KeyCode.MouseRight);
            Step();
            for (int i = 1; i <= 40; i++)
            {
                PointAt(new(500 + i * 10, 360 + i * rise));
                Look();
            }
            Release(KeyCode.MouseRight);
            Look();
        }
        Check(inside == 0, $"{place}: the picture never begins inside a wall or the ground ({inside} frames, {deepest} m deep)");

        void Look()
        {
            Transform eye = View.Transform;
            // PI / 360 turns the angle in degrees into half of it in radians. With 60 degrees and
            // a near plane at 0.1 m, half is 0.058 m and wide 0.103 m.
            float half = MathF.Tan(View.FieldOfView * MathF.PI / 360) * View.Near, wide = half * 16 / 9;
            bool isInside = Physics.CheckSphere(eye.Position, 0.05f, KrLayerManager.Mask(KrLayer.Default));
            foreach (var (x, y) in new[] { (-wide, -half), (wide, -half), (0, -half), (0, 0) })
            {
                Vector3 corner = eye.ToWorldPoint(new(x, y, View.Near));
                float depth = KrTerrainManager.GetInterpolatedTerrainHeightAtPosition(corner) - corner.Y;
                // Terrain less than a centimetre above the point is let pass.
                if (depth < 0.01f) continue;
                deepest = MathF.Max(deepest, depth);
                isInside = true;
            }
            if (isInside) inside++;
        }
    }
}
