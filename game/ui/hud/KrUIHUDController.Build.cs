using Kr.Localization;
using Kr.MachineSystem;
using static Kr.KrInputManager;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.UI;

// The HUD's template. HudLayout places its parts.
public partial class KrUIHUDController
{
    private const float ButtonRadius = 44, LevelRadius = 56;

    private HudLayout layout = null!;
    private CanvasGroup panels = null!;
    private HudName nameOfPlaces = null!;
    private WaySign waySign = null!;
    private SeenThrough[] glasses = [];

    public static KrUIHUDController Create() =>
        NewCanvas("HUD", KrUILayer.Hud, followsPlayersScale: true).Add<KrUIHUDController>(static hud => hud.Build());

    private void Build()
    {
        cGroup = Object.Add<CanvasGroup>();
        animationControl = Object.Add<KrUIAnimationControl>(c =>
        {
            c.canvasAnimations = [new() { cGroup = cGroup, highlightAlpha = 0.5f, disabledAlpha = 0 }];
            c.duration = Motion.Hud;
        });
        SceneObject states = Object.AddChild("States");
        states.UiRect.Stretch();
        stateController = states.Add<KrUIStateController>(c => c.itemRoot = states.UiRect);
        UiRect leftHand = Corner("Left hand", 0), rightHand = Corner("Right hand", 1);
        BuildHands(leftHand.Object, rightHand.Object);
        BuildHelp();
        SceneObject place = Object.AddChild("Panels"); // over the help, which their names may reach
        place.UiRect.Stretch();
        panels = place.Add<CanvasGroup>();
        UiRect company = BuildCompany();
        Kit map = Kit.Pinned(place, "Minimap", new(1), 340, 340);
        minimap = KrUIMinimap.Build(map);
        waySign = WaySign.Build(Object, minimap);
        UiRect dashboard = BuildDashboard(), views = BuildViews(); // whose names reach over the dashboard
        layout = Object.Add<HudLayout>(l =>
        {
            l.company = company;
            l.map = map.Parent.UiRect;
            l.views = views;
            l.dashboard = dashboard;
            l.way = waySign;
            l.leftHand = leftHand;
            l.rightHand = rightHand;
            l.help = help;
        });
        help.Resized += layout.Arrange;
        UiRect[] panes = [company, dashboard, views, leftHand, rightHand];
        glasses = [help.Glass, .. panes.Select(static pane => pane.Object.Add<SeenThrough>())];
    }

    /// <summary>A point of the lower edge from which the controls of one hand are measured.</summary>
    private UiRect Corner(string name, float side)
    {
        if (virtualInputRoot == null) virtualInputRoot = MakeRoot();
        return virtualInputRoot.AddChild(name).UiRect.Pin(new(side, 0), new(side, 0), Vector2.Zero, Vector2.Zero);
    }

    private SceneObject MakeRoot()
    {
        SceneObject root = Object.AddChild("Controls");
        root.UiRect.Stretch();
        return root;
    }

    private void BuildHands(SceneObject left, SceneObject right)
    {
        leftStick = HudSticks.Build(left, InputElement.Thumbstick_Left, Vector2.Zero, InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL,
            InputData.AXIS_THUMBSTICKLEFT_VERTICAL, "xbox_stick_left");
        additionalStick = HudSticks.Build(left, InputElement.Thumbstick_Additional, Vector2.Zero, InputData.AXIS_DPAD_HORIZONTAL_ADDITIONAL,
            InputData.AXIS_DPAD_VERTICAL_ADDITIONAL, null);
        rightStick = HudSticks.Build(right, InputElement.Thumbstick_Right, new(1, 0), InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL,
            InputData.AXIS_THUMBSTICKRIGHT_VERTICAL, "xbox_stick_right");
        IndentFunctionSticks(false);

        steerSlider = HudLevers.Wheel(left, new(270, 110));
        sliderVertical = HudLevers.Lever(left, InputElement.Slider_Vertical, InputData.AXIS_DPAD_VERTICAL,
            new(SliderMargin, ADDITIONAL_SLIDER_POS_LOW), "xbox_dpad_up", "xbox_dpad_down");
        sliderHorizontal = HudLevers.Across(right, InputElement.Slider_Horizontal, InputData.AXIS_DPAD_HORIZONTAL, new(-256, 540));
        trackLeftSlider = HudLevers.Track(left, InputElement.Slider_TrackLeft, InputData.AXIS_TRACK_LEFT, new(SliderMargin, 256),
            "xbox_trigger_left", "xbox_bumper_left");
        trackRightSlider = HudLevers.Track(right, InputElement.Slider_TrackRight, InputData.AXIS_TRACK_RIGHT, new(-SliderMargin, 256),
            "xbox_trigger_right", "xbox_bumper_right");
        throttleSlider = HudLevers.Lever(right, InputElement.Slider_Throttle, InputData.AXIS_THROTTLE, new(-130, 256),
            "xbox_trigger_right", "xbox_trigger_left");
        throttleSlider.symmetrical = false;
        throttleSlider.slider.Min = -0.5f;

        vInputAccelerate = Pedal(right, InputElement.Button_Accelerate, 104, "x88_Icons_Accelerate", "xbox_trigger_right", 1);
        vInputBrake = Pedal(right, InputElement.Button_Brake, 76, "x88_Icons_Brake", "xbox_trigger_left", -1);
        vInputSpecialAction = HudLevers.Pedal(right, InputElement.Button_SpecialAction, new(-500, 430), 64, "x88_Icons_Hook",
            SPECIAL_ACTION, "xbox_btn_A", static b =>
            {
                b.inputType = KrUIVirtualButton.InputType.Button;
                b.buttonCode = InputData.BUTTON_A;
            });
        LetMouseSteer();
        NameControls();
    }

    /// <summary>Sets the names of the sticks and levers, which move something else on each machine.</summary>
    private void NameControls()
    {
        HudName.Line steers = new(KrText.hud_SideSteers);
        HudName.Put(vInputAccelerate, 0.5f, above: true, new(KrText.hud_ToDrive), steers);
        HudName.Put(vInputBrake, 0.5f, above: true, new(KrText.hud_Brake), steers);
        HudName.Put(throttleSlider, 1, above: true, new(KrText.hud_PadPedals), steers);
        HudName.Put(steerSlider, 0, above: true, new(KrText.hud_PadSteer));
        HudName.Put(trackLeftSlider, 0, above: true, new(KrText.hud_Tracks), steers);
        HudName.Put(trackRightSlider, 1, above: true, new(KrText.hud_Tracks), steers);
        leftStick.help = HudName.Put(leftStick, 0, above: true, default);
        rightStick.help = HudName.Put(rightStick, 1, above: true, default);
        additionalStick!.help = HudName.Put(additionalStick, 0, above: true, default);
        sliderVertical.help = HudName.Put(sliderVertical, 0, above: true, default);
        sliderHorizontal!.help = HudName.Put(sliderHorizontal, 1, above: true, default);
    }

    private void LetMouseSteer()
    {
        foreach (KrUIVirtualInput pedal in (KrUIVirtualInput[])[vInputAccelerate, vInputBrake, throttleSlider])
            MouseSteering.Of(pedal, side => { if (steerSlider.Object.ActiveSelf) steerSlider.Push(side); });
        MouseGrip.Of(steerSlider, static isHeld =>
        {
            if (KrMachineManager.Instance && KrMachineManager.CurrentMachine is { } machine) machine.HoldWheel(isHeld);
        });
        MouseSteering.Of(trackLeftSlider, side => PullTracks(trackLeftSlider, trackRightSlider, side));
        MouseSteering.Of(trackRightSlider, side => PullTracks(trackRightSlider, trackLeftSlider, -side));
    }

    /// <summary>The other lever goes along with the one that is held.</summary>
    private static void PullTracks(KrUIVirtualSlider held, KrUIVirtualSlider other, float turn)
    {
        float push = held.slider.Value;
        held.Push(push + turn);
        other.Push(push - turn);
    }

    private const KeyCode SPECIAL_ACTION = InputData.SPECIAL_ACTION;

    private static KrUIVirtualButton Pedal(SceneObject corner, InputElement element, float radius, string icon, string padIcon, float push)
    {
        var (more, less) = KrKeyboardInputBehaviour.KeysOf(InputData.AXIS_THROTTLE);
        return HudLevers.Pedal(corner, element, Vector2.Zero, radius, icon, push > 0 ? more : less, padIcon, b =>
        {
            b.inputType = KrUIVirtualButton.InputType.Axis;
            b.axisName = InputData.AXIS_THROTTLE;
            b.targetValue = push;
        });
    }

    /// <summary>Level and money; below them the way to the office, and the mission.</summary>
    private UiRect BuildCompany()
    {
        const float Middle = LevelRadius, Below = LevelRadius + 118;
        Kit kit = Kit.Pinned(panels.Object, "Company", new(0, 1), 620, 235);
        BuildMoney(kit);
        buttonProfile = BuildLevel(kit);
        buttonCompanyMenu = Round(kit, Middle, Below, "x50_Icons_Homebase", KeyCode.Escape, "xbox_btn_menu");
        HudName.Put(buttonCompanyMenu, 0, above: false, new(KrText.hud_Company));
        buttonCompanyMenu.fillElement = HudParts.Ring(kit.In(buttonCompanyMenu, Area.Around(Middle, Below, ButtonRadius)), Middle, Below,
            ButtonRadius, 5, Palette.Blue);
        buttonCompanyMenu.GetInChildren<KeyCap>(includeInactive: true)!.Transform.SetAsLast(); // over the ring
        BuildMission(kit, new(Middle + 104, Below - 40, 460, 80));
        buttonMission = Round(kit, Middle + 104, Below, "x50_Icons_Contracts", KeyMission, "xbox_dpad_right");
        HudName.Put(buttonMission, 0, above: false, new(KrText.mission), new(KrText.company_missions, KrText.hud_Hold));
        controllerIndicatorButton = Round(kit, kit.Area.Right - ButtonRadius, LevelRadius, "x50_Icons_Controller");
        HudName.Put(controllerIndicatorButton, 1, above: false, new(KrText.hud_Gamepad));
        controllerIndicatorImage = controllerIndicatorButton.imgButton;
        controllerIndicatorButton.imgIcon!.Color = Palette.Text;
        return kit.Parent.UiRect;
    }

    private void BuildMoney(Kit kit)
    {
        var place = new Area(LevelRadius, 8, 340, 96);
        Image plate = kit.Plate(place, Palette.DarkGlass, 48, "Money");
        plate.IsPointerTarget = false;
        plate.UiRect.Pivot = new(0, 1);
        plate.UiRect.Cover(place);
        plate.Object.Add<HorizontalLayout>(l =>
        {
            l.Padding = new Padding((int)LevelRadius + 18, 36, 10, 34);
            l.Spacing = 12;
            l.Alignment = new(0, 0.5f);
        });
        plate.Object.Add<FitToContent>(f =>
        {
            f.Width = true;
            f.Height = false;
        });
        Image coins = plate.Object.AddChild<Image>("Coins");
        coins.Sprite = Icons.Find("x50_Icons_Money");
        coins.Color = Palette.Yellow;
        coins.PreservesAspect = true;
        coins.IsPointerTarget = false;
        coins.Object.Add<LayoutElement>(e => e.SetSize(40, 40));
        KrUIText sum = plate.Object.AddChild<KrUIText>("Sum");
        Lettering.Heading.ApplyTo(sum);
        sum.Wraps = false;
        sum.IsPointerTarget = false;
        sum.BoldColors = true;
        plate.Object.Add<KrUIPlayerInfo>(info => info.labelMoney = sum);
        Image track = plate.Object.AddChild<Image>("Experience");
        track.Object.Add<LayoutElement>(e => e.IsIgnored = true);
        track.UiRect.AnchorMin = Vector2.Zero;
        track.UiRect.AnchorMax = new(1, 0);
        track.UiRect.OffsetMin = new(LevelRadius + 22, 18);
        track.UiRect.OffsetMax = new(-38, 28);
        track.Color = Palette.Control;
        track.Corner = 5;
        track.IsPointerTarget = false;
        experienceBar = track.Object.AddChild<Image>("Fill");
        experienceBar.UiRect.Stretch();
        experienceBar.Corner = 5;
        experienceBar.IsPointerTarget = false;
        experienceBar.Kind = ImageKind.Filled;
        experienceBar.FillMethod = FillMethod.Horizontal;
        experienceBar.FillOrigin = FillOrigin.Left;
    }

    private KrUIButton BuildLevel(Kit kit)
    {
        Area place = Area.Around(LevelRadius, LevelRadius, LevelRadius);
        Image disc = kit.Disc(LevelRadius, LevelRadius, LevelRadius, Palette.Ground);
        Kit inside = kit.In(disc, place);
        HudParts.Ring(inside, LevelRadius, LevelRadius, LevelRadius, 10, Palette.Control).FillAmount = 1;
        KrUIButton level = kit.Pressable<KrUIButton>(disc);
        level.Navigation = Navigation.None;
        level.imgButton = disc;
        level.fillElement = HudParts.Ring(inside, LevelRadius, LevelRadius, LevelRadius, 10, Palette.Green);
        Kit text = inside.Group(place, "Level"), sync = inside.Group(place, "Saving");
        level.textLabel = text.Label<KrUIText>(place, "", new(48, FontWeight.Bold, 48), Palette.Text, TextAlign.Center);
        level.imgIcon = sync.Icon("x50_Icons_SavedGames", LevelRadius, LevelRadius, 56, Palette.Text);
        cGroupLevelText = text.Fader;
        cGroupSyncIcon = sync.Fader;
        cGroupSyncIcon.Alpha = 0;
        aniControlSyncIcon = level.imgIcon.Object.Add<KrUIAnimationControl>(c =>
            c.colorAnimations = [new() { graphic = level.imgIcon, highlightColor = Palette.Edge, disabledColor = Palette.Disabled }]);
        return level;
    }

    /// <summary>A round button over the world, with the key that does the same.</summary>
    private static KrUIButton Round(Kit kit, float x, float y, string icon, KeyCode key = KeyCode.None, string? padIcon = null)
    {
        KrUIButton button = kit.RoundButton<KrUIButton>(x, y, ButtonRadius, icon);
        button.Navigation = Navigation.None;
        if (key != KeyCode.None || padIcon is not null)
            KeyCap.Put(kit.In(button, Area.Around(x, y, ButtonRadius)), x, y + ButtonRadius, key, padIcon);
        return button;
    }

    /// <summary>The mission in play, behind its button; a bar for its present step above one for all of it.</summary>
    private void BuildMission(Kit kit, Area place)
    {
        Image plate = kit.Plate(place, Palette.DarkGlass, place.Height / 2, "Mission");
        kit.Pressable<KrUIButton>(plate, ShowMissionScreen).Navigation = Navigation.None;
        missionPlate = plate.Object;
        kit = kit.In(plate, place);
        place.CutLeft(ButtonRadius, 12);
        place.CutRight(28);
        place = place.Inset(0, 6);
        missionTitle = kit.Label<KrUIText>(place.CutTop(34), "", Lettering.SmallStrong, Palette.Text);
        missionPercent = kit.Label<KrUIText>(place.CutRight(112, 12), "", Lettering.SmallStrong, Palette.Yellow, TextAlign.Right);
        place = place.Inset(0, 9);
        spriteProgressSubMission = HudParts.Fill(kit, place.CutTop(8, 4), Palette.Yellow);
        spriteProgressMission = HudParts.Fill(kit, place.CutTop(4), Palette.Text);
        missionPlate.SetActive(false);
    }

    /// <summary>Ways to work, and to other places, machines and views.</summary>
    private UiRect BuildViews()
    {
        const float Step = HudLayout.StepOfViews;
        Kit kit = Kit.Pinned(panels.Object, "Views", new(1), HudLayout.ViewsWidth, 2 * ButtonRadius);
        buttonSwitchState = Round(kit, ButtonRadius, ButtonRadius, "x50_Icons_SwitchState", KeyState, "xbox_btn_X");
        buttonOpenMap = Round(kit, ButtonRadius + Step, ButtonRadius, "x50_Icons_Map", KeyMap, "xbox_btn_select");
        buttonMap = Round(kit, ButtonRadius + 2 * Step, ButtonRadius, "x50_Icons_Places", KeyPlaces, "xbox_dpad_up");
        buttonSwitchMachine = Round(kit, ButtonRadius + 3 * Step, ButtonRadius, "x50_Icons_SwitchMachine", KeyMachines, "xbox_dpad_down");
        buttonSwitchCamera = Round(kit, ButtonRadius + 4 * Step, ButtonRadius, "x50_Icons_Camera", KeyViews, "xbox_dpad_left");
        minimap.buttonShowMinimap = Round(kit, ButtonRadius + 5 * Step, ButtonRadius, "x50_Icons_World", padIcon: "xbox_btn_stick_right");
        machineIcon.buttonSwitchState = buttonSwitchState;
        machineIcon.nextState = HudName.Put(buttonSwitchState, 0.5f, above: false, new(KrText.hud_ToWork));
        HudName.Put(buttonOpenMap, 1, above: false, new(KrText.hud_Map));
        nameOfPlaces = HudName.Put(buttonMap, 1, above: false, new(KrText.hud_Places));
        HudName.Put(buttonSwitchMachine, 1, above: false, new(KrText.hud_Machines), new(KrText.company_motorPool, KrText.hud_Hold));
        HudName.Put(buttonSwitchCamera, 1, above: false, new(KrText.hud_Views));
        HudName.Put(minimap.buttonShowMinimap, 1, above: false, new(KrText.hud_Minimap));
        return kit.Parent.UiRect;
    }

    /// <summary>The machine's speed, what it carries, and its name and state.</summary>
    private UiRect BuildDashboard()
    {
        const float Width = HudLayout.ViewsWidth;
        Kit kit = Kit.Pinned(panels.Object, "Dashboard", new(1), Width, 48);
        Image plate = kit.Parent.Add<Image>(i =>
        {
            i.Color = Palette.DarkGlass;
            i.Corner = Kit.Corner;
            i.IsPointerTarget = false;
        });
        plate.Object.Add<VerticalLayout>();
        plate.Object.Add<FitToContent>(f => f.Height = true);
        speedDisplay = BuildSpeed(Row("Speed", 76));
        KrUIInteriorInfoDisplay load = BuildLoad(Row("Load", 72));
        Kit row = Row("Machine", 48);
        Area place = row.Area.Inset(24, 0), statePlace = place.CutRight(150, 16);
        Kit state = row.Group(statePlace, "Driving or working");
        civilVehicleAnimationControl = state.Parent.Add<KrUIAnimationControl>(c =>
            c.canvasAnimations = [new() { cGroup = state.Fader, highlightAlpha = 0, disabledAlpha = 1 }]);
        machineIcon = plate.Object.Add<HudMachineIcon>(s =>
        {
            s.labelState = state.Label<KrUIText>(statePlace, "", Lettering.Small, Palette.SoftText, TextAlign.Right);
            s.labelName = row.Label<KrUIText>(place, "", Lettering.SmallStrong, Palette.Text);
            s.loadDisplay = load;
        });
        speedDisplay.rTrans = kit.Parent.UiRect;
        speedDisplay.staysLow = true;
        return kit.Parent.UiRect;

        Kit Row(string name, float height) => Kit.Row(plate.Object, Width, height, name);
    }

    private static KrUISpeed BuildSpeed(Kit kit)
    {
        Area all = kit.Area.Inset(24, 0);
        KrUIText speed = kit.Label<KrUIText>(all, "0", KrUISpeed.Figure, Palette.Text);
        var unitPlace = new Area(all.X, 26, 120, 40);
        KrUIText unit = kit.Label<KrUIText>(unitPlace, "", Lettering.Small, Palette.SoftText);
        unit.UiRect.Pivot = speed.UiRect.Pivot = new(0, 0.5f);
        speed.UiRect.Cover(all);
        unit.UiRect.Cover(unitPlace);
        var iconPlace = new Area(all.Right - 56, 10, 56, 56);
        Image gear = kit.Plate(iconPlace, Palette.Yellow, name: "Gear");
        gear.IsPointerTarget = false;
        KrUIText letter = kit.In(gear, iconPlace)
            .Label<KrUIText>(iconPlace, "", new(42, FontWeight.Bold, 42), Palette.OnYellow, TextAlign.Center);
        Image touch = kit.Plate(kit.Area, Color.Clear, 0, "Button");
        touch.IsPointerTarget = false;
        gear.Object.SetActive(false);
        return kit.Parent.Add<KrUISpeed>(s =>
        {
            s.labelSpeed = speed;
            s.labelSpeedUnit = unit;
            s.labelGear = letter;
            s.gearPlate = gear.Object;
            s.speedDisplayButton = touch.Object.Add<KrUIButton>();
        });
    }

    private static KrUIInteriorInfoDisplay BuildLoad(Kit kit)
    {
        kit.Plate(new(24, 0, kit.Area.Width - 48, 2), Palette.Control, 0, "Line").IsPointerTarget = false;
        Image icon = kit.Icon("x50_Icons_FillMachine", 48, 38, 48, Palette.Text);
        var text = new Area(92, 8, kit.Area.Width - 116, 36);
        KrUIText amount = kit.Label<KrUIText>(text, "", Lettering.SmallStrong, Palette.Text, TextAlign.Right);
        kit.Label(text with { Width = 120 }, KrText.hud_Load, Lettering.Small, Palette.SoftText);
        Image fill = HudParts.Fill(kit, new(text.X, 48, text.Width, 12), Palette.Lime);
        kit.Parent.SetActive(false);
        return kit.Parent.Add<KrUIInteriorInfoDisplay>(d =>
        {
            d.icon = icon;
            d.fillImage = fill;
            d.labelAmount = amount;
            d.fillSpeed = 8; // the number beside it doesn't glide
        });
    }
}
