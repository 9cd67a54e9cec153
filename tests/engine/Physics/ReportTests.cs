using System.Numerics;
using Kr.Engine;

namespace Engine.Tests;

public sealed class ReportTests : PhysicsTest
{
    private sealed class Listener : Component, ITriggerEnter, ITriggerStay, ITriggerExit
    {
        public readonly List<(char, Collider)> Log = [];

        public void OnTriggerEnter(Collider other) => Log.Add(('+', other));

        public void OnTriggerStay(Collider other) => Log.Add(('=', other));

        public void OnTriggerExit(Collider other) => Log.Add(('-', other));

        public string Take()
        {
            string said = string.Concat(Log.Select(l => l.Item1));
            Log.Clear();
            return said;
        }
    }

    private sealed class Bumper : Component, ICollisionEnter, ICollisionStay, ICollisionExit
    {
        public int Enters, Stays, Exits;
        public Collider? Other, Own;
        public Vector3 Normal, Velocity;
        public float Impulse;

        public void OnCollisionEnter(Collision collision)
        {
            Enters++;
            Take(collision);
        }

        public void OnCollisionStay(Collision collision)
        {
            Stays++;
            Take(collision);
        }

        public void OnCollisionExit(Collision collision) => Exits++;

        private void Take(Collision c)
        {
            Own = c.OwnCollider;
            Other = c.Collider;
            Normal = c.Points[0].Normal;
            Velocity = c.RelativeVelocity;
            Impulse = c.Impulse;
        }
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_trigger_without_body_tells_who_passes_through(bool kinematic, bool visitorIsTrigger)
    {
        Listener gate = Box(V(0, 5, 0), trigger: true).Object.Add<Listener>();
        Body visitor = Block(V(-3, 5, 0), kinematic: kinematic, trigger: visitorIsTrigger);
        Listener guest = visitor.Object.Add<Listener>();
        visitor.UseGravity = false;
        visitor.Velocity = V(2, 0, 0);
        for (int i = 1; i <= 200; i++)
        {
            if (kinematic) visitor.MoveTo(V(-3 + i * 0.04f, 5, 0), Quaternion.Identity);
            Steps(1);
        }
        Assert.All(gate.Log, l => Assert.Equal(visitor.Object, l.Item2.Object));
        string said = gate.Take();
        Assert.Equal(said, guest.Take());
        Assert.Equal('+' + new string('=', said.Length - 2) + '-', said);
        Assert.Equal(50, said.Length, 3.0);                              // 2 m of overlap at 2 m/s
        Near(V(5, 5, 0), visitor.Position, 0.05f);                       // nothing held it up
    }

    [Fact]
    public void Teleports_switches_and_destruction_are_told_at_the_next_step()
    {
        Listener gate = Box(V(0, 5, 0), trigger: true).Object.Add<Listener>();
        Body visitor = Block(V(0, 5, 0), kinematic: true);
        Box(V(0, 5.5f, 0));                                              // standing things do not visit each other
        Steps(1);
        Assert.Equal("+", gate.Take());
        visitor.Transform.Position = V(9, 5, 0);
        Steps(1);
        Assert.Equal("-", gate.Take());
        visitor.Transform.Position = V(0, 5, 0);
        Steps(2);
        Assert.Equal("+=", gate.Take());
        visitor.Object.SetActive(false);
        Steps(2);
        Assert.Equal("-", gate.Take());
        visitor.Object.SetActive(true);
        Physics.SetLayersCollide(0, 7, false);
        visitor.Object.Layer = 7;
        Steps(1);
        Assert.Equal("", gate.Take());
        visitor.Object.Layer = 0;
        Steps(1);
        visitor.Object.Destroy();
        Steps(1);
        Assert.Equal("+-", gate.Take());
        gate.Destroy();
        Steps(1);
    }

    [Fact]
    public void A_landing_tells_collider_speed_impulse_and_direction()
    {
        Flat();
        Body body = Block(V(3, 3, 3), 2);
        BoxCollider foot = Box(V(0, -0.7f, 0), V(0.5f, 0.5f, 0.5f), parent: body.Object);
        Bumper bumper = body.Object.Add<Bumper>();
        while (bumper.Enters == 0) Steps(1);
        Assert.Equal(foot, bumper.Own);
        Assert.IsType<GroundCollider>(bumper.Other);
        Assert.Equal(MathF.Sqrt(2 * 9.81f * 2.05f), bumper.Velocity.Y, 0.4f); // the ground comes up
        Near(Vector3.UnitY, bumper.Normal, 0.01f);                            // and pushes into the one who is told
        Steps(100);
        Assert.Equal((1, 0), (bumper.Enters, bumper.Exits));
        Assert.Equal(2 * 9.81f * 0.02f, bumper.Impulse, 0.01f);
        int stays = bumper.Stays;
        Steps(100);
        Assert.True(body.IsSleeping);
        Assert.Equal(stays + 100, bumper.Stays);
        body.Transform.Position = V(3, 5, 3);
        Steps(1);
        Assert.Equal((1, 1), (bumper.Enters, bumper.Exits));
    }

    /// <summary>
    /// A truck that ran into a house at an angle stopped without a sound: it had left the wall again before the step was over, and nobody
    /// was told.
    /// </summary>
    [Theory, InlineData(0), InlineData(3), InlineData(6), InlineData(12)]
    public void A_blow_is_told_with_its_speed_however_soon_it_is_over(float along)
    {
        const float Towards = 6;
        BoxCollider wall = Box(V(0, 5, 10), V(60, 4, 1));
        for (int i = 0; i < 20; i++)
        {
            Body truck = Block(V(-10, 5, 5 + i * 0.013f), 2);
            truck.UseGravity = false;
            truck.Velocity = V(along, 0, Towards);
            Bumper bumper = truck.Object.Add<Bumper>();
            for (int step = 0; step < 60 && bumper.Enters == 0; step++) Steps(1);
            Assert.True(truck.Velocity.Z < Towards / 2, "it has hit the wall");
            Assert.Equal(wall, bumper.Other);
            Assert.Equal(-Towards, bumper.Velocity.Z, 0.1f);
            truck.Object.Destroy();
            Steps(1);
        }
    }

    /// <summary>
    /// A truck that rocked against the wall it had run into crashed again each time, at full speed: it was heard, and paid for.
    /// </summary>
    [Fact]
    public void Who_rocks_against_a_wall_after_a_blow_touches_it_slightly()
    {
        const float Blow = 7, Push = 3, Slack = 0.5f, ToTheCorner = 1.9f;
        Box(V(0, 5, 10), V(60, 4, 1));
        int slight = 0;
        for (int i = 0; i < 20; i++)
        {
            Body truck = Block(V(0, 5, 5 + i * 0.013f), 2, V(2, 1, 3));
            truck.UseGravity = false;
            truck.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, 0.02f * i);
            truck.Velocity = V(0, 0, Blow);
            Bumper bumper = truck.Object.Add<Bumper>();
            for (int step = 0, enters = 0; step < 200; step++)
            {
                truck.Velocity += V(0, 0, Push * Clock.Step);
                float fastest = truck.Velocity.Length() + ToTheCorner * truck.AngularVelocity.Length();
                Steps(1);
                if (bumper.Enters == enters) continue;
                Assert.InRange(bumper.Velocity.Length(), enters == 0 ? Blow : 0, fastest + Slack);
                enters = bumper.Enters;
                if (fastest < Blow / 2) slight++;
            }
            truck.Object.Destroy();
            Steps(1);
        }
        Assert.True(slight > 0, "some have touched it again");
    }

    [Fact]
    public void A_relay_added_late_hears_what_already_touches_and_one_that_throws_stops_nobody()
    {
        BoxCollider table = Box(V(0, 5, 0), V(4, 1, 4));
        Block(V(0, 6, 0));
        Steps(20);
        table.Object.Add<Thrower>();
        Bumper relay = table.Object.Add<Bumper>();                       // on the standing side
        Steps(3);
        Assert.Equal((1, 2), (relay.Enters, relay.Stays));
        Assert.True(relay.Normal.Y < -0.99f);
        relay.Destroy();
        Steps(3);
        Assert.Equal(2, relay.Stays);
    }

    private sealed class Thrower : Component, ICollisionEnter
    {
        public void OnCollisionEnter(Collision collision) => throw new InvalidOperationException();
    }

    [Fact]
    public void A_bouncy_ball_returns_part_of_its_speed()
    {
        Flat();
        var o = new SceneObject("ball");
        o.Transform.Position = V(3, 3, 3);
        o.Add<SphereCollider>(s => s.Bounciness = 0.8f);
        Body ball = o.Add<Body>();
        float top = 0;
        Steps(40);
        for (int i = 0; i < 60; i++)
        {
            Steps(1);
            top = MathF.Max(top, ball.Position.Y);
        }
        Assert.Equal(0.5f + 2.5f * 0.64f, top, 0.2f);
    }
}
