/*
 * Checks how scenes are loaded, replaced and unloaded, and how quitting and delayed calls reach
 * components. The constructor registers a plain scene, one built in two slices and one that throws
 * halfway. Load only queues the work, which Frame then carries out. Manager keeps a static
 * Instance and a diary of its end, from which the tests read who was created or destroyed, and in
 * which order.
 */
using Kr.Engine;

namespace Engine.Tests;

public class SceneLoadingTests : EngineTest
{
    private class Manager : Component, IQuitHook
    {
        public static Manager? Instance;
        public static readonly List<string> Diary = [];

        protected internal override void OnCreate() => Instance = this;

        protected internal override void OnDestroy()
        {
            Diary.Add("destroy " + Name);
            // When a scene is replaced, the new manager has already taken Instance before the old
            // one is destroyed. Neither condition holds then, and the new one stays. The second
            // condition uses the engine's comparison, so a reference to a destroyed manager is
            // cleared too.
            if (ReferenceEquals(Instance, this) || Instance == null) Instance = null;
        }

        public void OnQuit() => Diary.Add("quit " + Name);

        public void Poke() => Diary.Add("poke");
    }

    private sealed class Special : Manager;

    public SceneLoadingTests()
    {
        Manager.Diary.Clear();
        Scenes.Register("menu", () => new SceneObject("menu").Add<Manager>());
        Scenes.Register("game", BuildGame);
        // Makes an object before it throws, so that the test can see whether such remains are
        // removed.
        Scenes.Register("broken", () =>
        {
            new SceneObject("rest").Add<Manager>();
            throw new InvalidOperationException("no ground");
        });
    }

    /// <summary>
    /// Each yield ends a slice and gives the progress so far. The second object is made only when
    /// the load goes on in the next frame.
    /// </summary>
    private static IEnumerable<float> BuildGame()
    {
        new SceneObject("ground").Add<Manager>();
        yield return 0.5f;
        new SceneObject("machines").Add<Special>();
    }

    [Fact]
    public void A_scene_loads_in_slices_wakes_as_a_whole_and_replaces_all_that_is_not_kept()
    {
        new SceneObject("kept") { KeepAcrossScenes = true }.Add<Manager>();
        new SceneObject("old").Add<Manager>();
        Manager old = Manager.Instance!;
        SceneLoad load = Scenes.Load("game", additive: false);
        Frame();
        Assert.Equal((0.5f, false), (load.Progress, load.IsOver));
        // The ground exists by now, but its OnCreate has not run, or Instance would have changed.
        Assert.True(Manager.Instance == old);
        Frame();
        Assert.True(load.IsOver && old == null);
        Assert.Equal(["destroy old"], Manager.Diary);
        Assert.True(Manager.Instance is Special, "the new manager must survive the old one's end");
        Assert.Equal(["kept", "ground", "machines"], Scenes.FindAll<Manager>().Select(m => m.Name));
    }

    [Fact]
    public void Scenes_beside_each_other_are_unloaded_one_by_one()
    {
        Scenes.Load("menu", additive: true);
        Scenes.Load("game", additive: true);
        Frame(2);
        Scenes.Unload("menu");
        Frame();
        Assert.Equal(["destroy menu"], Manager.Diary);
        Assert.Null(Scenes.Find("menu"));
        Assert.NotNull(SceneObject.Find("ground"));
    }

    /// <summary>
    /// One scene fails while it is built, the other was never registered. Both loads must end as
    /// failed, log an error and leave nothing but the old object.
    /// </summary>
    [Theory]
    [InlineData("broken", "no ground")]
    [InlineData("nowhere", "nowhere")]
    public void A_scene_that_cannot_be_loaded_says_so_and_leaves_the_present_one(string name, string logged)
    {
        new SceneObject("old").Add<Manager>();
        SceneLoad load = Scenes.Load(name, additive: false);
        Frame(2);
        Assert.True(load.IsOver && load.HasFailed);
        Assert.Contains(Errors, e => e.Contains(logged));
        Assert.Equal(["old"], Scenes.FindAll<Manager>().Select(m => m.Name));
    }

    [Fact]
    public void A_missing_template_gives_null_and_one_line()
    {
        int lines = 0;
        // Kept in a variable because the same delegate is needed to unsubscribe.
        Action<LogMessage> count = _ => lines++;
        Log.Received += count;
        Assert.True(Resources.Create("KrVehicles/None") == null);
        Log.Received -= count;
        Assert.Equal(1, lines);
    }

    [Fact]
    public void Quitting_tells_everyone_before_anything_is_destroyed()
    {
        new SceneObject("a").Add<Manager>();
        new SceneObject("b").Add<Manager>();
        App.ShutDown();
        // Both quit entries come before the first destroy, and no Frame is needed for either.
        Assert.Equal(["quit a", "quit b", "destroy a", "destroy b"], Manager.Diary);
    }

    [Fact]
    public void Operations_are_called_later_in_scaled_time_also_on_inactive_objects()
    {
        Manager manager = new SceneObject("a").Add<Manager>();
        manager.CallLater(manager.Poke, 0.1f, repeat: 0.1f);
        manager.Object.SetActive(false);
        Clock.Scale = 0;
        Frame(10);
        Assert.Empty(Manager.Diary);
        Clock.Scale = 1;
        // 16 frames of 0.02 seconds make 0.32, so the calls due at 0.1, 0.2 and 0.3 have come. The
        // time spent at scale 0 does not count.
        Frame(16);
        Assert.Equal(["poke", "poke", "poke"], Manager.Diary);
        Assert.True(manager.IsCallPending(manager.Poke));
        manager.CancelCalls(manager.Poke);
        // Another 0.2 seconds, in which further calls would have come due without the
        // cancellation.
        Frame(10);
        Assert.Equal(3, Manager.Diary.Count);
    }
}
