using System.Numerics;
using Kr.Engine;
using Kr.UI;
using State = Kr.UI.KrUIAnimation.State;

namespace Game.Tests;

public sealed class UiAnimationTests : UiFixture
{
    private readonly CanvasGroup group;
    private readonly KrUIAnimationControl control;

    public UiAnimationTests()
    {
        group = Put<CanvasGroup>();
        control = group.Object.Add<KrUIAnimationControl>(c =>
            c.canvasAnimations = [new() { cGroup = group, useCustomDuration = true, duration = 2 }]);
        control.Init();
    }

    [Fact]
    public void A_transition_runs_for_the_control_s_time_while_the_game_is_paused()
    {
        Clock.Scale = 0;
        control.StartAnimation(State.Disabled, Tell("hidden"), 0.2f);
        Assert.Equal(State.Transition, control.CurrentState);
        Pass(0.1f);
        Assert.InRange(group.Alpha, 0.4f, 0.6f);
        Pass(0.12f);
        Assert.Equal((State.Disabled, 0), (control.CurrentState, group.Alpha));
        Pass(0.2f);
        Assert.Equal(["hidden"], Told);
    }

    [Fact]
    public void A_request_for_where_it_is_or_goes_is_ignored_with_its_callback()
    {
        control.StartAnimation(State.Default, Tell("never"), instant: true);
        control.StartAnimation(State.Disabled, Tell("first"), 0.1f);
        control.StartAnimation(State.Disabled, Tell("second"), 0.1f);
        Pass(0.3f);
        Assert.Equal(["first"], Told);
    }

    [Fact]
    public void Turning_round_halfway_goes_on_from_there_and_drops_the_old_callback()
    {
        control.StartAnimation(State.Disabled, Tell("hidden"), 0.2f);
        Pass(0.1f);
        float half = group.Alpha;
        control.StartAnimation(State.Default, 0.2f);
        Assert.Equal(half, group.Alpha);
        Pass(0.1f);
        Assert.InRange(group.Alpha, half + 0.05f, 0.99f);
        Pass(0.14f);
        Assert.Equal(1, group.Alpha);
        Assert.Empty(Told);
    }

    [Fact]
    public void Ping_pong_swings_until_it_is_stopped()
    {
        group.Alpha = 0.5f;
        control.canvasAnimations[0].StoreDefaultValues();
        control.pingPongDuration = 0.1f;
        control.StartPingPong();
        List<State> goals = [];
        for (int i = 0; i < 20; i++)
        {
            if (goals.Count == 0 || goals[^1] != control.TargetState) goals.Add(control.TargetState);
            Frames();
        }
        Assert.Equal([State.Highlight, State.Default, State.Highlight, State.Default], goals[..4]);
        control.StopPingPong();
        Pass(0.2f);
        Assert.Equal((State.Default, 0.5f), (control.CurrentState, group.Alpha));
    }

    [Fact]
    public void A_control_with_nothing_to_animate_arrives_in_the_next_frame()
    {
        KrUIAnimationControl empty = Put<KrUIAnimationControl>();
        empty.StartAnimation(State.Highlight, Tell("there"), 5f);
        Frames(2);
        Assert.Equal(["there"], Told);
    }

    [Fact]
    public void Places_turns_and_sizes_end_exactly_on_their_values()
    {
        UiRect rect = Put<CanvasGroup>().UiRect;
        rect.Pin(new(0.5f), new(0.5f), new(10, 0), new(100, 50));
        KrUIAnimationControl moving = rect.Object.Add<KrUIAnimationControl>(c =>
        {
            c.duration = 0.2f;
            c.transformAnimations = [new() { transform = rect, animateRotation = true, highlightRotation = new(0, 0, 90) }];
            c.rectTransformAnimations = [new() { rectTrans = rect, animateSizeDelta = true, highlightSizeDelta = new(200, 50) }];
        });
        moving.StartAnimation(State.Highlight, instant: false);
        Pass(0.1f);
        Assert.Equal(45, 2 * MathF.Acos(rect.LocalRotation.W) * 180 / MathF.PI, 0.5f);
        Assert.Equal(150, rect.Size.X, 0.5f);
        Pass(0.2f);
        Assert.Equal(new Vector2(200, 50), rect.Size);
        moving.StartAnimation(State.Default, instant: true);
        Assert.Equal((new Vector2(100, 50), Quaternion.Identity), (rect.Size, rect.LocalRotation));
    }
}
