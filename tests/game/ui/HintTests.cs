using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.UI.KrUIContextMenu;
using static Kr.UI.KrUIContextMenu.ContextMenuFunction;
using static Kr.UI.KrUIVirtualInput;

namespace Game.Tests;

public sealed class HintTests : UiFixture
{
    public HintTests() => TextsFixture.Lend(("okay", "Okay", "Okay"), ("cancel", "Cancel", "Abbrechen"),
        ("Hint_quickWay", "Quicker: on the map", "Schneller: Karte"), ("Hint_inTheHall", "In the garage: {0}", "In der Halle: {0}"));

    private static KrUIOverlayWindow Banner => KrUIWindowController.Instance.overlayWindow;

    [Fact]
    public void A_text_shows_the_control_of_the_device_in_hand()
    {
        KrUIText text = Put<KrUIText>();
        text.Content = KrUIText.ReplaceIconTag("Wake the arm: {KEY.State}");
        float withKey = text.PreferredWidth;
        EventSystem.Device = UsedDevice.Gamepad;
        Assert.NotEqual(withKey, text.PreferredWidth);
        Assert.All(ControlIcons.Names, static name => Assert.NotNull(Icons.Find("control_" + name)));
        EventSystem.Device = UsedDevice.Pointer;
        Assert.Equal(withKey, text.PreferredWidth);
    }

    [Fact]
    public void A_hint_for_the_world_makes_room_for_menus()
    {
        KrUIWindowController.ShowOverlayWindow("Drive on");
        Pass(0.6f);
        KrAdministration.MenuActive = true;
        Pass(0.6f);
        Assert.False(Banner.IsOpen);
        KrAdministration.MenuActive = false;
        Pass(0.6f);
        Assert.True(Banner.IsOpen);
        KrAdministration.MenuActive = true;
        KrUIWindowController.ShowOverlayWindow("Choose one", belongsToMenu: true);
        Pass(0.8f);
        Assert.True(Banner.IsOpen);
    }

    [Fact]
    public void A_hint_of_two_lines_fills_its_plate()
    {
        KrUIWindowController.ShowOverlayWindow(string.Join(' ', Enumerable.Repeat("word", 15)));
        Pass(0.6f);
        NoticePlate plate = Banner.GetInChildren<NoticePlate>()!;
        Assert.Equal(2, plate.Label.LineCount);
        Assert.InRange(plate.Label.UiRect.Size.X, plate.Label.PreferredWidth * 0.5f, plate.Label.PreferredWidth * 0.6f);
    }

    [Fact]
    public void A_coach_tells_what_is_next_until_the_player_knows_it()
    {
        bool isLoaded = false;
        Coached(_ => isLoaded);
        string[] expected = [Text(KrText.cancel), Text(KrText.okay), Text(KrText.cancel), Text(KrText.okay), ""];
        foreach (string hint in expected)
        {
            Pass(2);
            Assert.Equal(hint, Banner.IsOpen ? Banner.GetInChildren<NoticePlate>()!.Label.Content : "");
            isLoaded = !isLoaded;
        }
        isLoaded = false;
        Pass(12); // now the player seems to be stuck
        Assert.True(Banner.IsOpen);
    }

    /// <summary>He had been told twice, and then stood there for a minute.</summary>
    [Fact]
    public void Who_does_nothing_is_told_what_is_next_however_often_he_has_heard_it()
    {
        new SceneObject("fleet").Add<KrMachineManager>();
        Pass(0.1f);
        KrMachineManager.Instance.machineHandler.currentMachine = new SceneObject("machine").Add<KrVehicle>();
        bool isLoaded = false;
        Coached(_ => isLoaded);
        for (int i = 0; i < 8; i++)
        {
            Pass(3);
            Assert.Equal(Text(isLoaded ? KrText.okay : KrText.cancel), Banner.GetInChildren<NoticePlate>()!.Label.Content);
            Assert.True(Banner.IsOpen);
            isLoaded = !isLoaded;
        }
    }

    /// <summary>One that failed silenced all others for the rest of the step.</summary>
    /// <param name="knowsWhen">It fails only when it is asked where it leads.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void A_hint_that_fails_is_silent_and_logged_once_and_the_others_still_speak(bool knowsWhen)
    {
        int errors = 0;
        Log.Received += Count;
        Coached(new KrMissionHint(KrText.okay, _ => knowsWhen || Fail()) { Goal = static _ => Fail() ? default : new(1) });
        Pass(3);
        Log.Received -= Count;
        Assert.Equal((1, Text(KrText.cancel)), (errors, Banner.GetInChildren<NoticePlate>()!.Label.Content));

        void Count(LogMessage message) => errors += message.Text.Contains("no crane") ? 1 : 0;

        static bool Fail() => throw new InvalidOperationException("no crane");
    }

    [Fact]
    public void What_comes_first_is_told_wherever_it_stands_among_the_others()
    {
        Coached(null, new(KrText.cancel, static _ => true), new(KrText.okay, static _ => true) { ComesFirst = true });
        Pass(2);
        Assert.Equal(Text(KrText.okay), Banner.GetInChildren<NoticePlate>()!.Label.Content);
    }

    /// <summary>A hint's lever was found by the pictures in its translated words, and its entry by a list of texts.</summary>
    [Fact]
    public void What_a_hint_is_done_with_lights_up()
    {
        Word strap = Word.Choose(KrText.okay, Machine_FixateCargo);
        KrActionCoach coach = Coached(null, new KrMissionHint(strap, static _ => true)).Object.GetInChildren<KrActionCoach>()!;
        Pass(2);
        Assert.Equal(ContextMenuState.Highlighted, coach.CheckContextMenuItemState(new(static () => { }, null, Machine_FixateCargo)));
        Assert.Equal(ContextMenuState.Enabled, coach.CheckContextMenuItemState(new(static () => { }, null, Machine_ReleaseCargo)));
        Word bite = KrText.Hint_bite, swing = Word.Named(KrText.Hint_swingOver, "RightLeft"), take = KrText.Hint_fill;
        Assert.Equal((InputElement.Thumbstick_Left, InputElement.Thumbstick_Right, InputElement.None),
            (bite.Control, swing.Control, take.Control));
    }

    /// <summary>What was next before stood there for the rest of the step.</summary>
    [Fact]
    public void What_a_guide_said_last_goes_when_it_fails()
    {
        var guide = new Guide();
        Coached(guide);
        Pass(2);
        Assert.Equal((true, Text(KrText.okay)), (Banner.IsOpen, Banner.GetInChildren<NoticePlate>()!.Label.Content));
        guide.Fails = true;
        Pass(2);
        Assert.Equal((false, true), (Banner.IsOpen, guide.HasForgotten));
    }

    /// <summary>An arrow lay to the right already while "Push" still pointed ahead.</summary>
    [Fact]
    public void What_a_hint_draws_on_the_ground_changes_together_with_its_words()
    {
        const int Fades = 3; // tenths of a second in which the banner changes
        KrText next = KrText.okay, drawn = default;
        Coached(new Guide { Next = () => Draws(next) });
        Pass(2);
        next = KrText.cancel;
        int apart = 0;
        for (int i = 0; i < 20; i++)
        {
            Pass(0.1f);
            if (!Banner.IsOpen || Banner.GetInChildren<NoticePlate>()!.Label.Content != Text(drawn)) apart++;
        }
        Assert.Equal(KrText.cancel, drawn);
        Assert.InRange(apart, 0, Fades);

        Word Draws(KrText text) => new(text) { Draw = () => drawn = text };
    }

    /// <summary>The bucket was full, and nobody said anything until that had been celebrated.</summary>
    [Fact]
    public void A_coach_that_knows_what_comes_next_tells_it_until_another_begins()
    {
        KrActionCoach first = Coached(new Guide()).Object.GetInChildren<KrActionCoach>()!;
        first.leadsOn = true;
        first.lifespan = KrMissionObjectLifespan.MissionEnd;
        first.OnConditionFulfill(KrMissionOperation.FinishCondition);
        Pass(2);
        Assert.Equal((true, Text(KrText.okay)), (Banner.IsOpen, Banner.GetInChildren<NoticePlate>()!.Label.Content));
        Coached(new Guide { Next = static () => KrText.cancel });
        Pass(2);
        Assert.Equal((true, Text(KrText.cancel)), (Banner.IsOpen, Banner.GetInChildren<NoticePlate>()!.Label.Content));
    }

    private sealed class Guide : IKrHintGuide
    {
        public bool Fails { get; set; }

        public bool HasForgotten { get; private set; }

        public Func<Word> Next { get; init; } = static () => KrText.okay;

        public Word? Look(KrMissionCondition task) => Fails ? throw new InvalidOperationException("no crane") : Next();

        public void Forget() => HasForgotten = true;
    }

    /// <summary>"Change to a machine with a ripper" still stood there when the player sat in one.</summary>
    [Fact]
    public void What_was_said_for_another_machine_goes_with_it()
    {
        new SceneObject("fleet").Add<KrMachineManager>();
        bool isRight = false;
        Coached(_ => !isRight);
        Pass(2);
        Assert.True(Banner.IsOpen);
        KrMachineManager.Instance.machineHandler.currentMachine = new SceneObject("machine").Add<KrVehicle>();
        isRight = true;
        Pass(0.3f);
        Assert.NotEqual(Text(KrText.okay), Banner.IsOpen ? Banner.GetInChildren<NoticePlate>()!.Label.Content : "");
    }

    /// <summary>The name of the next machine hid jib, trolley and rope for as long as somebody worked with a crane.</summary>
    [Fact]
    public void Who_goes_on_with_his_own_machine_is_told_of_another_only_for_a_while()
    {
        new SceneObject("fleet").Add<KrMachineManager>();
        Pass(0.1f);
        KrMachine crane = new SceneObject("crane").Add<KrVehicle>();
        var jib = new Lever();
        crane.machineComponents = [jib];
        KrMachineManager.Instance.machineHandler.currentMachine = crane;
        Coached(null, new KrMissionHint(new(KrText.Hint_inTheHall) { IsForOtherMachine = true }, static _ => true));
        Assert.True(IsToldAfter(works: true, 5));
        Assert.False(IsToldAfter(works: true, 8));
        Assert.False(IsToldAfter(works: false, 5));
        Assert.True(IsToldAfter(works: false, 7)); // he seems to look for something

        bool IsToldAfter(bool works, float seconds)
        {
            jib.Hold(works);
            Pass(seconds);
            return Banner.IsOpen;
        }
    }

    private sealed class Lever : KrMovementComponent
    {
        public void Hold(bool on)
        {
            inputPressed = on;
            state = 0.5f;
        }
    }

    /// <summary>He saw the yard across a field, and a fence held him for a minute and a half.</summary>
    [Fact]
    public void Who_is_long_on_his_way_is_told_of_the_quick_one()
    {
        IdleManager.Add<KrMachineManager>().machineHandler.currentMachine = new SceneObject("machine").Add<KrVehicle>();
        var trader = new KrLocation
        {
            type = KrLocationType.VehicleTrader, evoStage = KrEVOStage.EVO1, // known from the start
            bounds = [new(190, 0, -10), new(210, 0, -10), new(210, 0, 10), new(190, 0, 10)],
        };
        trader.Reset();
        IdleManager.Add<KrLocationManager>().staticLocations["Trader"] = trader;
        Coached(new KrMissionHint(KrText.okay, static _ => true) { Goal = static _ => new(200, 0, 0) });
        Pass(5);
        Assert.Equal(Text(KrText.okay), Banner.GetInChildren<NoticePlate>()!.Label.Content);
        Pass(25);
        Assert.Equal(Text(KrText.okay) + "\n" + Text(KrText.Hint_quickWay), Banner.GetInChildren<NoticePlate>()!.Label.Content);
        Assert.Equal(["Map"], Banner.ControlsOverView); // that button is framed
    }

    /// <summary>Whoever had got a truck's crane ready twice came to the site with a large crane, and nobody said anything.</summary>
    [Fact]
    public void What_a_player_knows_of_one_machine_he_is_told_in_another()
    {
        new SceneObject("fleet").Add<KrMachineManager>();
        bool isDone = false;
        Pass(0.1f);
        Coached(null, new KrMissionHint(KrText.okay, _ => !isDone));
        KrMachine truck = new SceneObject("truck").Add<KrVehicle>(), crane = new SceneObject("crane").Add<KrVehicle>();
        foreach (var (seat, expected) in new[] { (truck, true), (truck, true), (truck, false), (crane, true) })
        {
            KrMachineManager.Instance.machineHandler.currentMachine = seat;
            Pass(1.5f); // who sits there longer without doing anything is told in any case
            Assert.Equal(expected, Banner.IsOpen);
            isDone = true;
            KrMachineManager.Instance.machineHandler.currentMachine = null;
            Pass(2);
            isDone = false;
        }
    }

    [Fact]
    public void Of_steps_side_by_side_each_is_coached_until_all_are_done()
    {
        KrConditionDebug first = Coached(static _ => true), second = Coached(static _ => false);
        Pass(2);
        Assert.Equal(Text(KrText.okay), Banner.GetInChildren<NoticePlate>()!.Label.Content);
        first.Object.GetInChildren<KrActionCoach>()!.OnConditionFulfill(KrMissionOperation.FinishCondition);
        Pass(2);
        Assert.Equal(Text(KrText.cancel), Banner.GetInChildren<NoticePlate>()!.Label.Content);
        second.Object.GetInChildren<KrActionCoach>()!.OnConditionFulfill(KrMissionOperation.FinishCondition);
        Pass(2);
        Assert.False(Banner.IsOpen);
    }

    /// <summary>A step with one coach of several that can say the same.</summary>
    private static KrConditionDebug Coached(Func<KrMissionCondition, bool> isFirstDue) =>
        Coached(new KrMissionHint(KrText.okay, isFirstDue));

    private static KrConditionDebug Coached(KrMissionHint first) => Coached(null, first, new(KrText.cancel, static _ => true));

    private static KrConditionDebug Coached(IKrHintGuide? guide, params KrMissionHint[] hints)
    {
        KrConditionDebug task = new SceneObject("Task").Add<KrConditionDebug>();
        KrActionCoach coach = task.Object.Add<KrActionCoach>(coach => coach.Parent = task);
        coach.guide = guide;
        coach.Tell(hints);
        coach.StartRoutine(coach.DoAction());
        return task;
    }

    [Fact]
    public void What_a_step_says_follows_the_player_s_language()
    {
        KrActionShowOverlay step = new SceneObject("Step").Add<KrActionShowOverlay>(static step => step.useCustomText = true);
        step.customText = "Drive on";
        step.StartRoutine(step.DoAction());
        Pass(0.6f);
        NoticePlate plate = Banner.GetInChildren<NoticePlate>()!;
        Assert.Equal("Drive on", plate.Label.Content);
        step.customText = "Fahren Sie weiter"; // as the other language has it
        KrEvents.LanguageChanged.Fire(KrAdministration.Instance, new(new("en"), new("de")));
        Assert.Equal("Fahren Sie weiter", plate.Label.Content);
    }

    private static string Text(KrText text) => text.Translate();
}
