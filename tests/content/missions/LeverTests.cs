using Kr.Content.Missions;
using Kr.Mission;

namespace Content.Tests;

/// <summary>When the player is told to move a part of an arm, and when to stop.</summary>
public sealed class LeverTests : FleetFixture
{
    [Fact]
    public void A_lever_is_let_go_in_time_and_not_asked_back_for_a_little()
    {
        float measure = 5;
        Func<KrMissionCondition, bool> isDue = new Lever(_ => measure, least: -1, best: 0, most: 1, usual: 2).IsMore;
        for (; measure > 1.5f; measure -= 0.25f) Assert.True(Ask());
        measure -= 0.5f; // it will be too far when the player has seen that it is right
        Assert.False(Ask());
        measure = 0.9f;
        for (int i = 0; i < 4; i++) Assert.False(Ask());
        measure = 1.1f;
        Ask();
        Assert.True(Ask());
        measure -= 0.2f; // it has only begun to move, and will be fast enough
        Assert.False(Ask());

        bool Ask()
        {
            Seconds(0.25f);
            return isDue(null!);
        }
    }

    [Fact]
    public void Who_overshoots_again_and_again_has_done_well_enough()
    {
        float measure = 0;
        var lever = new Lever(_ => measure, least: -1, best: 0, most: 1, usual: 2);
        Assert.Equal((true, false), Stop(1.2f));
        Assert.Equal((false, true), Stop(-1.2f));
        Assert.Equal((false, false), Stop(1.2f));
        Assert.Equal((true, false), Stop(2));
        Stop(0);
        Seconds(6);
        Assert.Equal((true, false), Stop(1.2f)); // another time

        (bool IsMore, bool IsLess) Stop(float at)
        {
            measure = at;
            for (int i = 0; i < 3; i++)
            {
                Seconds(0.25f);
                lever.IsMore(null!);
            }
            return (lever.IsMore(null!), lever.IsLess(null!));
        }
    }

    /// <summary>"Swing a little" and "Push the arm out" took turns: each moved what the other had set.</summary>
    [Fact]
    public void What_is_set_may_move_a_little_while_something_else_is_done()
    {
        float measure = 0;
        var lever = new Lever(_ => measure, least: -1, best: 0, most: 1, usual: 2) { EaseOnceSet = 2 };
        Assert.True(IsMoreAt(1.5f));
        Assert.False(IsMoreAt(0));
        Assert.False(IsMoreAt(1.5f));
        Assert.True(IsMoreAt(2.5f));
        Assert.False(IsMoreAt(0));
        Seconds(6);
        Assert.True(IsMoreAt(1.5f)); // another time

        bool IsMoreAt(float now)
        {
            measure = now;
            Seconds(0.25f);
            lever.IsMore(null!);
            Seconds(0.25f); // it has come to rest
            return lever.IsMore(null!);
        }
    }

    /// <summary>Measured: with teeth that point half a radian away from the digger, a backhoe's bucket takes a tenth of a load.</summary>
    [Fact]
    public void However_often_the_player_overshoots_the_bucket_is_never_left_so_that_it_slides()
    {
        float lean = 0;
        Func<KrMissionCondition, Word?> tilt = Lever.Tilt(_ => lean, canOpen: static () => true);
        for (int i = 0; i < 8; i++)
        {
            lean = i % 2 == 0 ? 0.5f : -0.8f;
            for (int moment = 0; moment < 3; moment++)
            {
                Seconds(0.25f);
                tilt(null!);
            }
            Assert.True(lean < 0 || tilt(null!) is not null, $"after {i} times");
        }
    }
}
