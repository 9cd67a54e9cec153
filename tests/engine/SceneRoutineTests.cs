using System.Collections;
using Kr.Engine;

namespace Engine.Tests;

public class SceneRoutineTests : EngineTest
{
    private sealed class Host : Component, IFrameHook
    {
        public Action? Frame;

        public void OnFrame() => Frame?.Invoke();
    }

    private readonly Host host;
    private readonly List<string> diary = [];

    public SceneRoutineTests() => host = new SceneObject("host").Add<Host>();

    private IEnumerator Say(string name, params object?[] waits)
    {
        diary.Add(name + 0);
        for (int i = 0; i < waits.Length; i++)
        {
            yield return waits[i];
            diary.Add(name + (i + 1));
        }
    }

    private string Told
    {
        get
        {
            string told = string.Join(' ', diary);
            diary.Clear();
            return told;
        }
    }

    [Fact]
    public void The_first_segment_runs_in_the_call_and_the_next_one_in_the_next_frame_wherever_it_was_started()
    {
        host.Frame = () =>
        {
            host.Frame = null;
            host.StartRoutine(Say("a", null, null));
            Assert.Equal("a0", Told);
        };
        Frame();
        Assert.Equal("", Told);
        Frame();
        Assert.Equal("a1", Told);
        Frame();
        Assert.Equal("a2", Told);
    }

    public static TheoryData<string, float, int> Waits => new()
    {
        { "scaled", 1, 5 }, { "scaled", 0.5f, 10 }, { "scaled", 0, -1 },
        { "real", 1, 5 }, { "real", 0, 5 },
        { "condition", 0, 3 }, { "step", 1, 1 }, { "step", 0, -1 }, { "end", 0, 1 },
    };

    [Theory, MemberData(nameof(Waits))]
    public void Each_wait_ends_in_its_frame(string kind, float scale, int frames)
    {
        Clock.Scale = scale;
        object wait = kind switch
        {
            "scaled" => Wait.Seconds(0.1f), "real" => Wait.RealSeconds(0.1f), "condition" => Wait.For(() => Clock.Frame == 3),
            "step" => Wait.PhysicsStep, _ => Wait.EndOfFrame,
        };
        host.StartRoutine(Say("a", wait));
        int needed = 0;
        while (!diary.Contains("a1") && needed < 20)
        {
            Frame();
            needed++;
        }
        Assert.Equal(frames, needed == 20 ? -1 : needed);
    }

    [Fact]
    public void Several_routines_and_nested_methods_go_on_in_the_frame_in_which_the_awaited_one_ends()
    {
        Routine slow = host.StartRoutine(Say("s", null, null));
        host.StartRoutine(Say("a", slow));
        host.StartRoutine(Say("b", slow, Say("n", [null]), Say("empty")));
        Frame();
        Assert.Equal("s0 a0 b0 s1", Told);
        Frame();
        Assert.Equal("s2 a1 b1 n0", Told);
        Frame();
        Assert.Equal("n1 b2 empty0", Told);
        Frame();
        Assert.Equal("b3", Told);
    }

    [Fact]
    public void Whoever_waited_for_another_routine_still_meets_each_end_of_frame_once()
    {
        host.StartRoutine(Say("b", host.StartRoutine(Say("a", Wait.EndOfFrame)), Wait.EndOfFrame));
        Frame();
        Assert.Equal("a0 b0 a1 b1", Told);
        Frame();
        Assert.Equal("b2", Told);
    }

    [Fact]
    public void A_routine_that_throws_is_logged_and_whoever_waits_for_it_goes_on()
    {
        static IEnumerator Fail(string with)
        {
            yield return null;
            throw new InvalidOperationException(with);
        }
        host.StartRoutine(Say("a", host.StartRoutine(Fail("one")), Fail("two")));
        Frame(3);
        Assert.Equal("a0 a1 a2", Told);
        Assert.Contains(Errors, e => e.Contains("one") && e.Contains("host"));
        Assert.Contains(Errors, e => e.Contains("two"));
    }

    [Fact]
    public void Stopping_all_from_inside_a_routine_lets_its_step_finish_and_spares_what_it_starts_afterwards()
    {
        IEnumerator Close()
        {
            yield return null;
            host.StopAllRoutines();
            host.StartRoutine(Say("next", [null]));
            diary.Add("closed");
            yield return Say("never");
        }
        host.StartRoutine(Say("other", null, null));
        host.StartRoutine(Close());
        Frame(4);
        Assert.Equal("other0 other1 next0 closed next1", Told);
    }

    [Theory]
    [InlineData("stop")]
    [InlineData("deactivate")]
    [InlineData("destroy")]
    public void A_stopped_routine_ends_with_the_methods_it_is_in_and_its_waiter_waits_for_ever(string how)
    {
        IEnumerator Inner()
        {
            try
            {
                yield return null;
                yield return null;
                diary.Add("never");
            }
            finally { diary.Add("tidied"); }
        }
        Routine routine = host.StartRoutine(Say("a", Inner()));
        new SceneObject("other").Add<Host>().StartRoutine(Say("w", routine));
        Frame();
        if (how == "stop") routine.Stop();
        else if (how == "deactivate") host.Object.SetActive(false);
        else host.Object.Destroy();
        Frame(5);
        Assert.Equal("a0 w0 tidied", Told);
    }

    [Fact]
    public void On_an_inactive_host_nothing_starts_and_nobody_is_kept_waiting()
    {
        host.Object.SetActive(false);
        Routine none = host.StartRoutine(Say("none"));
        new SceneObject("other").Add<Host>().StartRoutine(Say("w", none));
        Frame();
        Assert.Equal("w0 w1", Told);
    }
}
