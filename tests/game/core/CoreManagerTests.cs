/*
 * Tests how managers start, restart and hand out the update turns to behaviours. Early and Late
 * are minimal managers that write each stage of their life to the static list told, and Part does
 * the same for its turns. StartManagers runs the loop until both are ready, AddPart registers a
 * part with Early, and TellFrame returns what exactly one more frame has written. Because told and
 * the game loop are shared by the tests, both are reset before each test.
 */
using System.Collections;
using Kr;
using Kr.Engine;

namespace Game.Tests;

public sealed class CoreManagerTests : IDisposable
{
    /// <summary>
    /// Static, so that the nested managers and parts can reach it. It outlives the test instance,
    /// which is why the constructor clears it.
    /// </summary>
    private static readonly List<string> told = [];

    public CoreManagerTests()
    {
        GameLoop.Reset();
        told.Clear();
    }

    public void Dispose() => GameLoop.Reset();

    /// <summary>
    /// Each manager passes itself as T, so Early and Late have an Instance of their own.
    /// </summary>
    private abstract class Manager<T> : KrManager<T> where T : Manager<T>
    {
        public override IEnumerator Init()
        {
            told.Add($"{Name} init");
            // Spreads the start over several frames, so that an overlap of two managers would show
            // in told.
            yield return Wait.RealSeconds(0.1f);
            told.Add($"{Name} ready");
        }

        public override IEnumerator SetInitialValues()
        {
            told.Add($"{Name} values");
            // Registers here and not in Init, because a restart clears the lists and runs this
            // stage again, but not Init.
            RegisterForUpdateEvent(OnUpdate);
            yield return null;
        }

        public override IEnumerator Stop()
        {
            told.Add($"{Name} stop");
            yield return null;
        }

        private void OnUpdate() => told.Add($"{Name} works");
    }

    private sealed class Early : Manager<Early>;

    private sealed class Late : Manager<Late>;

    private sealed class Part : KrBehaviour
    {
        public Exception? Failure;

        public override void OnUpdate()
        {
            // Tells before it throws, so a failing part still shows that it had its turn.
            told.Add(Name);
            if (Failure is not null) throw Failure;
        }

        public override void OnFixedUpdate() => told.Add($"{Name} step");

        public override void OnLateUpdate() => told.Add($"{Name} late");
    }

    private static void Frames(int count)
    {
        // A frame lasts 0.02 seconds, so 30 frames give 0.6 seconds, enough for two managers that
        // wait 0.1 each.
        for (int i = 0; i < count; i++)
        {
            GameLoop.Frame(0.02f);
            GameLoop.EndFrame();
        }
    }

    private static List<string> TellFrame()
    {
        told.Clear();
        Frames(1);
        // Returns a copy, because the next call clears told.
        return [.. told];
    }

    private static void StartManagers()
    {
        new SceneObject("early").Add<Early>(m => m.initOrder = 10);
        new SceneObject("late").Add<Late>(m => m.initOrder = 20);
        Frames(30);
        Assert.True(KrManagerBase.AllManagersInitialized);
    }

    private static Part AddPart(string name)
    {
        Part part = new SceneObject(name).Add<Part>();
        part.RegisterForUpdate(Early.Instance);
        return part;
    }

    [Fact]
    public void Managers_start_one_after_the_other_and_nobody_works_before_all_are_ready()
    {
        // Made in the wrong order on purpose: initOrder must decide, not the order of creation.
        new SceneObject("late").Add<Late>(m => m.initOrder = 20);
        new SceneObject("early").Add<Early>(m => m.initOrder = 10);
        AddPart("part");
        KrManagerBase.allManagersInitializedCallback += () => told.Add("all ready");

        Frames(30);

        Assert.Equal(
            ["early init", "early ready", "early values", "late init", "late ready", "late values", "all ready"], told.Take(7));
        // Sorted, since this test leaves open who works first within a frame.
        Assert.Equal(["early works", "late works", "part"], told.Skip(7).Take(3).Order());
        Assert.True(Early.isInitialized && Late.Instance.instanceInitialized);
    }

    [Fact]
    public void A_failing_part_is_logged_once_and_the_others_still_run()
    {
        StartManagers();
        AddPart("first");
        Part broken = AddPart("broken");
        broken.Failure = new InvalidOperationException("engine stalled");
        AddPart("last");
        using var log = new RecordedLog();

        Frames(10);
        // Within one manager the last registered comes first. SkipLast leaves out the entry of
        // Late, which has its turn after Early.
        Assert.Equal(["last", "broken", "first", "early works"], TellFrame().SkipLast(1));
        Assert.Contains("engine stalled", Assert.Single(log.Errors));

        broken.Failure = null;
        // One turn without failure is enough for the next failure to be logged again, once for its
        // three frames.
        Frames(1);
        broken.Failure = new InvalidOperationException("stalled again");
        Frames(3);
        Assert.Equal(2, log.Errors.Count());
    }

    [Fact]
    public void What_is_registered_during_a_turn_waits_for_the_next()
    {
        StartManagers();
        Part first = AddPart("first"), second = AddPart("second");
        Frames(1);
        Early.Instance.RegisterForUpdateEvent(Meddle);

        // Meddle runs first in this turn, yet first still has its turn and new has to wait until
        // the next.
        Assert.Equal(["second", "first", "early works", "late works"], TellFrame());
        Assert.Equal(["new", "second", "early works", "late works"], TellFrame());

        void Meddle()
        {
            Early.Instance.UnregisterFromUpdateEvent(Meddle);
            first.UnregisterFromUpdate();
            AddPart("new");
        }
    }

    [Fact]
    public void A_part_takes_part_in_all_three_turns_until_it_is_destroyed()
    {
        StartManagers();
        Part part = AddPart("part");
        part.RegisterForUpdate(Late.Instance); // stays with its first provider
        part.RegisterForFixedUpdate(Late.Instance);
        part.RegisterForLateUpdate(Late.Instance);
        // Being inactive does not keep a part from its turns, as the manager calls it directly.
        part.Object.SetActive(false);
        Frames(1);

        Assert.Equal(["part step", "part", "early works", "late works", "part late"], TellFrame());

        part.Object.Destroy();
        Assert.Equal(["early works", "late works"], TellFrame());
    }

    [Fact]
    public void A_restart_stops_clears_and_restarts_all_managers()
    {
        StartManagers();
        Early.Instance.preventFromClearing = true;
        AddPart("kept");
        new SceneObject("cleared").Add<Part>().RegisterForUpdate(Late.Instance);
        Frames(2);
        told.Clear();

        Early.Instance.StartRoutine(Restart());
        Clock.Scale = 0; // a paused game restarts too
        Frames(20);

        string[] works = ["kept", "cleared", "early works", "late works"];
        Assert.Equal(["early stop", "late stop", "early values", "late values", "restarted"], told.Except(works));
        // Late's list was cleared and then filled again by its SetInitialValues. Early kept its
        // list and registered OnUpdate a second time, but works just once a frame.
        Assert.Equal(["kept", "early works", "late works"], TellFrame());

        // The order matters: first stop the managers, then clear their lists, then set the initial
        // values, which fill the lists again. Clearing last would throw the new registrations
        // away.
        static IEnumerator Restart()
        {
            yield return Early.Instance.StopManagers();
            Late.Instance.RegisterForFixedUpdateEvent(() => { });
            yield return Early.Instance.WaitAndClearEventLists();
            yield return Early.Instance.ResetInitialManagerValues();
            told.Add("restarted");
        }
    }

    [Fact]
    public void A_restart_does_not_wait_for_an_inactive_manager()
    {
        StartManagers();
        Late.Instance.Object.SetActive(false);
        // Leaves a registration waiting that an inactive manager does not take up, so waiting for
        // it would not end.
        Late.Instance.RegisterForUpdateEvent(() => told.Add("never"));
        Routine cleared = Early.Instance.StartRoutine(Early.Instance.WaitAndClearEventLists());

        Frames(3);

        Assert.True(cleared.IsDone);
    }

    [Fact]
    public void A_later_manager_halts_all_work_until_it_is_ready()
    {
        StartManagers();
        int solid = KrLayerManager.Mask(KrLayer.Default, KrLayer.GroundManipulator, KrLayer.SolidPassThrough);
        new SceneObject("layers").Add<KrLayerManager>(m => m.solidObjects = solid);

        // The new manager is not ready yet, and until it is, the managers already running stand
        // still too.
        Assert.Empty(TellFrame());
        Frames(10);

        Assert.Equal(["early works", "late works"], TellFrame());
        // The result has just the lowest bit set, although solidObjects was given three layers.
        Assert.Equal(1, KrLayerManager.UnloadCollision);
    }

    /// <summary>
    /// Awake sets the component up even while its object is inactive, and not again later. Start
    /// waits for the activation, and None leaves Init uncalled.
    /// </summary>
    [Theory]
    [InlineData(KrBehaviour.InitOrder.None, 0, 0)]
    [InlineData(KrBehaviour.InitOrder.Awake, 1, 1)]
    [InlineData(KrBehaviour.InitOrder.Start, 0, 1)]
    public void The_init_order_says_when_a_component_is_set_up(KrBehaviour.InitOrder order, int whileInactive, int onceActive)
    {
        var root = new SceneObject("root");
        root.SetActive(false);
        Counted part = root.Add<Counted>(c => c.initOrder = order);
        Frames(2);
        Assert.Equal(whileInactive, part.Inits);

        root.SetActive(true);
        Frames(2);
        Assert.Equal(onceActive, part.Inits);
    }

    private sealed class Counted : KrBehaviour
    {
        public int Inits;

        public override void Init() => Inits++;
    }

    [Fact]
    public void Delayed_calls_are_known_by_their_operation()
    {
        Counted part = new SceneObject("part").Add<Counted>();
        part.InvokeRepeating(part.Init, 0.05f, 0.1f);
        Assert.True(part.IsInvoking(part.Init));
        Frames(10);
        // Ten frames are 0.2 seconds, which hold the calls at 0.05 and 0.15; the next would come
        // at 0.25.
        Assert.Equal(2, part.Inits);

        part.CancelInvoke(part.Init);
        Frames(10);
        Assert.Equal(2, part.Inits);
    }

    [Fact]
    public void Garbage_is_collected_only_after_more_than_three_mebibytes()
    {
        long start = 1L << 40; // beyond whatever other managers left behind
        // An answer of true makes this amount the new base. An answer of false leaves the base
        // alone, or the single byte added two lines below could not make a collection due.
        Assert.True(KrMemoryManager.IsDue(start));
        Assert.False(KrMemoryManager.IsDue(start + 3_145_728));
        Assert.True(KrMemoryManager.IsDue(start + 3_145_729));
        // An amount below the base is not due.
        Assert.False(KrMemoryManager.IsDue(0));
    }
}
