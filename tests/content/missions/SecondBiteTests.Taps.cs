using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

// Somebody presses the lever that is named for half a second, and looks again. What he is told has to work, or to change.
public sealed partial class SecondBiteTests
{
    private const float Tap = 0.5f;

    /// <summary>"Lift it", "Swing it over the truck" and "Push the arm out" tipped a bucket that wasn't curled all the way.</summary>
    [Theory]
    [InlineData(0.8f, 0.95f, 0.3f, 0.4f)]
    [InlineData(0.6f, 0.95f, 0.05f, 0.55f)]
    [InlineData(0.35f, 0.6f, 0.6f, 0.4f)]
    [InlineData(0.6f, 0.6f, 0.3f, 0.55f)]
    [InlineData(0.35f, 0.95f, 0.6f, 0.4f)]
    public void Nothing_that_he_is_told_spills_the_load_on_its_way(float swing, float boom, float stick, float curl)
    {
        const float MostSeconds = 80, Held = 0.95f;
        StandBesideTruck(swing, stick, boom);
        Part("Bucket").MoveToState(curl);
        Seconds(2);
        Arm.Bucket.FillState = 1;
        Arm.Bucket.ContainedMaterial = KrTerrainManager.staticToCargoTypeMapping[GroundType.SOIL];
        string open = KrText.Hint_open.Translate();
        for (double begun = Clock.Now; Ask() != open; ObeyBriefly())
            Assert.True(Clock.Now < begun + MostSeconds && Arm.Load > Held, $"{Arm.Load:0%} after {string.Join(", ", told)}");
    }

    /// <summary>"Swing it away" stayed though the arm was at its stop, with the folded bucket still near the hole.</summary>
    [Theory, InlineData(0, KrText.Hint_reachOut), InlineData(1, KrText.Hint_swingAway)]
    public void At_its_stop_the_arm_is_pushed_out_instead_of_swung_on(float swing, KrText expected)
    {
        StandBesideTruck(swing, stick: 0.05f, boom: 0.95f);
        coach = new DiggingCoach(Vector2.Zero);
        task = MarkHole(Arm.Pin with { Y = Site }, 1.2f);
        Assert.Equal(expected, coach.Decide(task)?.Text);
    }

    /// <summary>"Open the bucket" stayed while that was against a truck's crane. Nobody said that he had to swing back.</summary>
    [Theory, InlineData(1, "LeftLeft"), InlineData(-1, "LeftRight")]
    public void Who_has_swung_his_raised_bucket_against_something_swings_it_back(float push, string key)
    {
        const float Ahead = 1.6f;
        KrDiggingComponent bucket = StandBeforeHole(Ostrin_E49_Excavator);
        Pose(bucket, swing: 0, stick: 0.5f, curl: 0.1f);
        Part("Boom").MoveToState(1);
        Seconds(4);
        bucket.FillState = 1;
        Push(Arm.Swing!.inputAxis, Arm.Swing.flipInput ? -push : push);
        for (int i = 0; i < 15; i++) Wait();
        Push(Arm.Swing.inputAxis, 0);
        Seconds(2);
        var wall = new SceneObject("wall");
        Vector3 away = Vector3.Normalize((Arm.Pin - Arm.Axis) with { Y = 0 });
        wall.Transform.SetPose(Arm.Pin + Ahead * away, Turn.Euler(0, float.RadiansToDegrees(MathF.Atan2(away.X, away.Z)), 0));
        wall.Add<BoxCollider>(static box => box.Size = new(6, 6, 1));
        KrMovementComponent joint = Part("Bucket");
        for (int i = 0; i < 12 && !Ask().Contains($"control_{key}/"); i++)
        {
            Push(joint.inputAxis, joint.flipInput ? -1 : 1);
            for (float pushed = 0; pushed < Tap; pushed += Look) Wait();
            Push(joint.inputAxis, 0);
            for (float rested = 0; rested < Tap; rested += Look) Wait();
        }
        Assert.Equal(KrText.Hint_armCaught, coach.Decide(task)?.Text);
        Assert.Contains($"control_{key}/", Ask());
    }

    /// <summary>
    /// Who had pressed his bucket onto the ground and lifted it was told that something was in the arm's way. When it had come free, the
    /// first touch of a lever counted as held again.
    /// </summary>
    [Fact]
    public void Who_lifts_his_bucket_off_the_ground_has_freed_the_arm()
    {
        KrDiggingComponent bucket = StandBeforeHole(Ostrin_E49_Excavator);
        Pose(bucket, swing: 0, stick: 0.6f, curl: 0.05f);
        PlayersDigger arm = Arm;
        Hold("Boom", extends: false, until: () => arm.ComesNoLower);
        Hold("Bucket", extends: true, until: () => arm.IsWedged);
        Hold("Boom", extends: true, until: () =>
        {
            Assert.Null(arm.SwingBack);
            return !arm.IsWedged;
        });
        Hold("Bucket", extends: true, until: () => Part("Bucket").Push != 0);
        Assert.False(arm.IsWedged);

        void Hold(string name, bool extends, Func<bool> until)
        {
            const float MostSeconds = 8;
            KrMovementComponent part = Part(name);
            Push(part.inputAxis, extends != part.flipInput ? 1 : -1);
            double begun = Clock.Now;
            do
            {
                Assert.True(Clock.Now < begun + MostSeconds, $"{name} {part.state}");
                Seconds(Clock.Step);
                arm = PlayersDigger.Find(digger, arm)!;
            }
            while (!until());
            Push(part.inputAxis, 0);
        }
    }

    private void ObeyBriefly()
    {
        string words = Ask();
        told.Add(words);
        KrMovementComponent part = digger.machineComponents.OfType<KrMovementComponent>().First(
            part => part.IsStateActive && (Names(part, extends: true) || Names(part, extends: false)));
        Push(part.inputAxis, Names(part, extends: true) != part.flipInput ? 1 : -1);
        for (float pushed = 0; pushed < Tap; pushed += Look) Wait();
        Push(part.inputAxis, 0);
        for (float rested = 0; rested < Tap; rested += Look) Wait();

        bool Names(KrMovementComponent part, bool extends) => words.Contains($"control_{part.ControlFor(extends)}/");
    }
}
