/*
 * Drives KrAdministration through the loading of a world and checks where the player ends up when
 * a step fails. ChooseCompany brings the game to the start menu and picks a slot; a test then
 * registers its own scenes, puts small managers into managerList and starts the loading. Pass runs
 * frames until the loading is over. The managers made by IdleManager are inactive, so they only
 * offer the values and loading steps the test gave them. The waiting for ground is stepped by
 * hand, without a loading around it.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Game.Tests;

public sealed class AppLoadingTests : SaveFixture
{
    [Fact]
    public void A_world_that_cannot_be_loaded_leads_back_to_the_companies()
    {
        // The scene must be registered before the loading starts, because its builder is what
        // throws in the middle of it.
        Scenes.Register("02-Game", static () => throw new InvalidOperationException("on purpose"));
        ChooseCompany();

        KrAdministration.Instance.LoadGameSceneAsync();
        Assert.True(KrAdministration.GameLoading);
        Pass(20, until: static () => KrUIWindowController.Instance.confirmWindow.IsOpen);

        Assert.Contains(Logged, static text => text.Contains("on purpose"));
        Assert.Equal((false, false, true), (KrAdministration.GameLoading, KrAdministration.GameStarted, KrAdministration.StartMenuActive));
        Assert.True(KrUIManager.ActiveMenu is KrUIStartMenu);
    }

    /// <summary>A mission that can't be brought back is lost alone. Without the last step there is no game.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_a_failure_of_the_last_step_leads_back(bool isLast)
    {
        Scenes.Register("03-TestTrack", static () => { });
        ChooseCompany();
        KrAdministration.Instance.loadTestTrack = true;
        IdleManager.Add<KrCameraManager>(static cameras => cameras.cameraPivot = cameras.Transform);
        KrVehicle truck = Truck();
        // The loading needs a machine to begin with, so the fleet gets one that survives the
        // change of scene.
        IdleManager.Add<KrMachineManager>(fleet => fleet.ActiveMachineData.Add(new() { machineInstance = truck }));
        KrManagerBase.managerList = [IdleManager.Add<LostMission>()];
        if (isLast) KrUIWindowController.Requested += Fail;

        KrAdministration.Instance.LoadGameSceneAsync();
        Pass(20, until: static () => !KrAdministration.GameLoading);
        // The event is static and would keep the handler for later tests. Removing one that was
        // never added does nothing, so this needs no condition.
        KrUIWindowController.Requested -= Fail;

        Assert.Contains(Logged, static text => text.Contains("lost on purpose"));
        Assert.Equal(!isLast, KrAdministration.GameStarted);

        static void Fail(KrUIWindowData window)
        {
            // Windows requested earlier pass. The throw comes when GameStarted is already true, so
            // the loading has to take that back for the last assertion to hold.
            if (KrAdministration.GameStarted) throw new InvalidOperationException("the player can't be told");
        }
    }

    /// <summary>As when an update has changed the mission that had lent it.</summary>
    [Fact]
    public void Whose_machine_leaves_with_its_mission_begins_in_another()
    {
        Scenes.Register("03-TestTrack", static () => { });
        ChooseCompany();
        KrAdministration.Instance.loadTestTrack = true;
        IdleManager.Add<KrCameraManager>(static cameras => cameras.cameraPivot = cameras.Transform);
        // The fleet knows just the lent truck. The other one is reached through the mission alone,
        // so it can only become active if the loading looks at the current machine again after the
        // missions are back.
        KrVehicle lent = Truck(), own = Truck();
        IdleManager.Add<KrMachineManager>(fleet => fleet.ActiveMachineData.Add(new() { machineInstance = lent }));
        ReturningMission mission = IdleManager.Add<ReturningMission>();
        mission.left = own;
        KrManagerBase.managerList = [mission];

        KrAdministration.Instance.LoadGameSceneAsync();
        Pass(20, until: static () => !KrAdministration.GameLoading);

        Assert.True(KrAdministration.GameStarted);
        Assert.True(own.IsActive);
    }

    private static KrVehicle Truck() => new SceneObject("truck") { KeepAcrossScenes = true }.Add<KrVehicle>();

    private sealed class ReturningMission : KrManager<ReturningMission>, IKrLoadingPart
    {
        public KrMachine? left;

        public override System.Collections.IEnumerator Init()
        {
            yield break;
        }

        /// <summary>
        /// Destroys the machine the game was about to begin with and names another in its place, as
        /// a mission does that takes its loan back.
        /// </summary>
        System.Collections.IEnumerator IKrLoadingPart.OnLoadMission()
        {
            KrMachineManager.CurrentMachine!.Object.Destroy();
            KrMachineManager.Instance.machineHandler.currentMachine = left;
            yield return null;
        }
    }

    private sealed class LostMission : KrManager<LostMission>, IKrLoadingPart
    {
        public override System.Collections.IEnumerator Init()
        {
            yield break;
        }

        /// <summary>
        /// The message is noted before the throw, so it is there to be shown. Because of the yield
        /// the exception comes from a later step of the enumerator and not from the first one.
        /// </summary>
        System.Collections.IEnumerator IKrLoadingPart.OnLoadMission()
        {
            KrAdministration.Instance.AddRestoreError("The mission is lost.");
            yield return null;
            throw new InvalidOperationException("lost on purpose");
        }
    }

    /// <summary>
    /// The order matters: the UI manager exists before the administration wakes, and the slot is
    /// chosen after the screen for choosing a company has appeared.
    /// </summary>
    private static void ChooseCompany()
    {
        var root = new SceneObject("Managers") { KeepAcrossScenes = true };
        new SceneObject("UI", root).Add<KrUIManager>();
        KrAdministration.DevelopmentBuild = false;
        KrAdministration.Instance.Wake();
        Pass(5, until: static () => KrUIManager.ActiveMenu is { } menu && menu.CurrentScreen is { } screen
            && screen.screenType == KrUIScreen.ScreenType.StartProfileSelection);
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot02);
    }

    /// <summary>
    /// Without any tile the waiting ends after about 30 seconds. With a new tile every two seconds
    /// it must last the whole 100, so a fixed limit of 30 would fail the second case.
    /// </summary>
    [Theory]
    [InlineData(0, 30)] // nothing comes at all
    [InlineData(100, 100)] // a tile every two seconds
    public void Nobody_waits_for_ground_that_never_comes_or_begins_before_the_rest(int secondsToCome, int expected)
    {
        SlowGround ground = IdleManager.Add<SlowGround>();
        ground.seconds = secondsToCome;
        KrManagerBase.managerList = [ground];
        System.Collections.IEnumerator waiting = KrAdministration.WaitForGround();
        double start = Clock.UnscaledNow;
        while (waiting.MoveNext())
        {
            // Each round is 0.2 seconds of the game's clock, so the 100 seconds take about 500
            // frames and hardly any real time.
            GameLoop.Frame(0.2f);
            GameLoop.EndFrame();
        }
        Assert.Equal(expected, Clock.UnscaledNow - start, 1.0);
    }

    private sealed class SlowGround : KrManager<SlowGround>, IKrLoadingPart
    {
        public int seconds;
        private readonly double start = Clock.UnscaledNow;

        public override System.Collections.IEnumerator Init()
        {
            yield break;
        }

        /// <summary>
        /// Counts one tile for every two seconds gone: after 7 seconds it is 3. With seconds at
        /// zero it stays at 0 and the ground is never reported as loaded.
        /// </summary>
        int IKrLoadingPart.GroundCount => seconds == 0 ? 0 : (int)((Clock.UnscaledNow - start) / 2);

        bool IKrLoadingPart.IsGroundLoaded => seconds > 0 && Clock.UnscaledNow - start >= seconds;
    }

    /// <summary>
    /// Runs frames of 0.02 seconds until the condition holds, and fails the test once the given
    /// time has passed on the game's clock: 20 seconds are about 1000 frames. The condition is
    /// asked before each frame, so none runs if it holds already. Sleep(0) lets other threads have
    /// a turn between frames.
    /// </summary>
    private static void Pass(float seconds, Func<bool> until)
    {
        for (double end = Clock.UnscaledNow + seconds; !until(); GameLoop.EndFrame())
        {
            Assert.True(Clock.UnscaledNow < end, "waited in vain");
            GameLoop.Frame(0.02f);
            Thread.Sleep(0);
        }
    }
}
