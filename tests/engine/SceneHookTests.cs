/*
 * Fixes the order in which the engine calls the hooks of components. Witness writes each call into
 * a shared diary as its label plus the name of the hook, and may then run a reaction that makes,
 * destroys, switches or throws. The tests run frames and compare the diary. Within a frame the
 * order is start, physics step, frame, late frame. Disabling happens at once, while the destroy
 * hook waits for the next frame.
 */
using Kr.Engine;

namespace Engine.Tests;

public class SceneHookTests : EngineTest
{
    /// <summary>
    /// Static, so that witnesses can reach it without a reference to the test. The constructor
    /// therefore empties it before each test.
    /// </summary>
    private static readonly List<string> diary = [];

    public SceneHookTests() => diary.Clear();

    private class Witness : Component, IFrameHook, ILateFrameHook, IPhysicsStepHook
    {
        public string Label = "";
        public Action<Witness, string>? React;

        protected void Note(string what)
        {
            diary.Add(Label + what);
            // Runs after the entry is written, so a hook whose reaction throws still shows in the
            // diary.
            React?.Invoke(this, what);
        }

        protected internal override void OnCreate() => Note("create");
        protected internal override void OnEnable() => Note("enable");
        protected internal override void OnStart() => Note("start");
        protected internal override void OnDisable() => Note("disable");
        protected internal override void OnDestroy() => Note("destroy");
        public void OnPhysicsStep() => Note("step");
        public void OnFrame() => Note("frame");
        public void OnLateFrame() => Note("late");
    }

    /// <summary>
    /// Label and React are set in the callback of Add, which runs before OnCreate. Set afterwards,
    /// they would miss the create entry.
    /// </summary>
    private static Witness Make(string label, SceneObject? parent = null, Action<Witness, string>? react = null) =>
        new SceneObject(label, parent).Add<Witness>(w =>
        {
            w.Label = label;
            w.React = react;
        });

    [Fact]
    public void A_templates_components_are_all_created_before_any_is_enabled_and_started_before_their_first_frame()
    {
        Resources.Register("pair", () =>
        {
            SceneObject root = Make("a").Object;
            // An inactive object is created with the rest but not enabled, hence "bcreate" without
            // "benable".
            Make("b", root).Object.SetActive(false);
            return root;
        });
        SceneObject pair = Resources.Create("pair")!;
        Assert.Equal("acreate bcreate aenable", string.Join(' ', diary));

        diary.Clear();
        Frame();
        pair.FindChild("b")!.SetActive(true);
        // SetActive enables b at once, but its start waits for a frame, so there is no "bstart"
        // yet.
        Assert.Equal("astart astep aframe alate benable", string.Join(' ', diary));
    }

    [Theory]
    [InlineData("frame", "late")]
    [InlineData("step", "frame")]
    public void What_is_made_during_a_frame_is_started_before_any_other_hook_of_its_own(string maker, string next)
    {
        Make("a", react: (w, what) => { if (what == maker)
        {
            // Cleared first, or the second frame would make another b.
            w.React = null;
            Make("b");
        } });
        Frame(2);
        // IndexOf gives -1 for a missing entry, and the range check then fails, so both entries
        // must exist. The hook in "next" is the one that follows the maker's within the same
        // frame.
        int start = diary.IndexOf("bstart"), first = diary.IndexOf("b" + next);
        Assert.InRange(start, 0, first);
        Assert.DoesNotContain("bframe", diary.Take(start));
        Assert.DoesNotContain("blate", diary.Take(start));
    }

    [Fact]
    public void A_hook_that_throws_is_logged_with_its_object_and_the_others_still_run()
    {
        // Throws in each hook, beginning with create, so Make itself must also return normally.
        Make("bad", react: (_, what) => throw new InvalidOperationException("oh " + what));
        Make("good");
        Frame();
        Assert.Contains("goodframe", diary);
        Assert.Contains("goodlate", diary);
        Assert.Contains(Errors, e => e.Contains("oh frame") && e.Contains("bad"));
    }

    [Fact]
    public void A_destroyed_tree_equals_null_at_once_though_its_parts_still_see_each_other_when_they_are_disabled()
    {
        bool sawChild = false;
        Witness parent = Make("a"), child = Make("b", parent.Object);
        // The child is tested through the engine's conversion to bool, which is false for
        // destroyed things. It must still be true while the parent is being disabled.
        parent.React = (_, what) => sawChild |= what == "disable" && child;
        diary.Clear();
        parent.Object.Destroy();

        Assert.True(sawChild);
        // The C# references are still set here. It is the engine's own comparison that makes
        // destroyed things equal null.
        Assert.True(parent == null && child == null && child!.Object == null && !parent!.Object);
        Assert.Equal("adisable bdisable", string.Join(' ', diary));
        Frame();
        // Disabling goes from the parent down, destroying from the child up.
        Assert.Equal("adisable bdisable bdestroy adestroy", string.Join(' ', diary));
        Assert.Empty(Scenes.FindAll<Witness>(includeInactive: true));
    }

    [Fact]
    public void What_is_added_to_a_destroyed_object_goes_with_it()
    {
        Witness parent = Make("a");
        parent.Object.Destroy();
        Make("late", parent.Object);
        Frame(2);
        Assert.DoesNotContain("lateframe", diary);
        // Though it never gets a frame, it was created and so must also be told of its end.
        Assert.Contains("latedestroy", diary);
    }

    [Fact]
    public void Hooks_may_destroy_and_switch_each_other_in_the_middle_of_a_frame()
    {
        Witness last = null!;
        // The frame hooks run in the order of creation, so a destroys c before its turn has come,
        // and c must then be skipped.
        Make("a", react: (_, what) => { if (what == "frame") last.Object.Destroy(); });
        Witness switched = Make("b");
        last = Make("c");
        switched.React = (w, what) => { if (what == "frame")
        {
            w.Enabled = false;
            w.Enabled = true;
        } };
        Frame(2);
        Assert.DoesNotContain("cframe", diary);
        // Switching off and on within its own hook must neither repeat b in that frame nor drop it
        // from the next one: two frames, two entries.
        Assert.Equal(2, diary.Count(d => d == "bframe"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void Pause_stops_physics_and_scaled_time_but_not_the_frames()
    {
        Make("a");
        Clock.Scale = 0;
        Frame(5);
        Assert.DoesNotContain("astep", diary);
        Assert.Equal(5, diary.Count(d => d == "aframe"));
        Assert.Equal(0, Clock.Now);
        // Five frames make 0.1 seconds, so one frame of the tests lasts 0.02 seconds.
        Assert.Equal(0.1, Clock.UnscaledNow, 5);
    }
}
