/*
 * Runs two Jitter2 worlds with the same content side by side, one with the engine's own contact
 * solver attached, and demands exactly equal poses and speeds after each step. Fill draws from a
 * generator with a fixed seed, so both worlds get the same boxes in the same order. Exact
 * comparison is the point: in a tumbling heap the smallest difference grows from step to step.
 */
using System.Numerics;
using Jitter2;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using Kr.Engine;

namespace Engine.Tests;

public sealed class ContactSolverTests : PhysicsTest
{
    /// <summary>Two heaps that tumble over a floor and a turning roller; some of their boxes are joined in pairs.</summary>
    private static List<RigidBody> Fill(World world)
    {
        var random = new Random(7);
        RigidBody floor = Add(world, V(0, -1, 0), V(60, 2, 60)), roller = Add(world, V(0, 0.3f, 0), V(8, 1, 1));
        floor.MotionType = MotionType.Static;
        roller.MotionType = MotionType.Kinematic;
        roller.AngularVelocity = V(2, 0, 0);
        List<RigidBody> boxes = [];
        for (int i = 0; i < 60; i++)
        {
            // Each layer has four boxes, two for each heap. Box 7 lands in the second heap (x from
            // 12), one layer up (y = 1.5 + 1.1) and in the second row (z from 1.2).
            Vector3 at = V(i % 2 * 12 + random.NextSingle(), 1.5f + i / 4 * 1.1f, i / 2 % 2 * 1.2f + random.NextSingle());
            boxes.Add(Add(world, at, V(0.5f + random.NextSingle(), 0.5f + random.NextSingle(), 1)));
            boxes[i].Friction = random.NextSingle();
            // Only numbers ending in 8 or 9 go on, which makes 12 joints. Four numbers back is the
            // box one layer below in the same column.
            if (i % 10 < 8) continue;
            JointRows joint = world.CreateConstraint<JointRows>(boxes[i - 4], boxes[i]);
            joint.Settings = new JointSettings();
            joint.Place(V(0, -0.6f, 0), V(0, 0.6f, 0), JQuaternion.Identity, JQuaternion.Identity);
        }
        return boxes;
    }

    private static RigidBody Add(World world, Vector3 at, Vector3 size)
    {
        RigidBody body = world.CreateRigidBody();
        body.AddShape(new BoxShape(size));
        body.Position = at;
        return body;
    }

    private static World NewWorld()
    {
        var world = new World { SubstepCount = 8, SolverIterations = (4, 2), SolveMode = SolveMode.Deterministic };
        // The cast demands that constraints in these worlds derive from SolverConstraint.
        world.ConstraintRemoved += static c => ((SolverConstraint)c).Release();
        return world;
    }

    [Fact]
    public void Touches_solved_side_by_side_move_everything_as_the_solver_does_bit_for_bit()
    {
        using World plain = NewWorld(), wide = NewWorld();
        ContactSolver.Attach(wide);
        List<RigidBody> expected = Fill(plain), boxes = Fill(wide);
        int most = 0;
        for (int step = 0; step < 250; step++)
        {
            plain.Step(Clock.Step, multiThread: false);
            wide.Step(Clock.Step, multiThread: false);
            most = Math.Max(most, wide.RawData.ActiveContacts.Length);
            for (int i = 0; i < boxes.Count; i++)
            {
                Assert.Equal(expected[i].Position, boxes[i].Position);
                Assert.Equal(expected[i].Orientation, boxes[i].Orientation);
                Assert.Equal(expected[i].Velocity, boxes[i].Velocity);
                Assert.Equal(expected[i].AngularVelocity, boxes[i].AngularVelocity);
            }
        }
        // Guards the test itself: with few touches the two worlds would agree without proving
        // anything.
        Assert.True(most > 40, $"There were only {most} touches.");
        plain.Clear();
        wide.Clear();
    }
}
