using System.Numerics;
using Kr;
using Kr.Core;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.UI.KrUIVirtualInput;

namespace Game.Tests;

/// <summary>Where the HUD's parts lie, and that whatever shows a key can be clicked.</summary>
public sealed class HudLayoutTests : UiFixture
{
    private const InputElement Sticks = InputElement.Thumbstick_Left | InputElement.Thumbstick_Right;

    private const InputElement Tracks = InputElement.Slider_TrackLeft | InputElement.Slider_TrackRight;

    private const InputElement Wheels = InputElement.Slider_Steer | InputElement.Button_Accelerate | InputElement.Button_Brake;

    private static KrUIHUDController Hud => KrUIHUDController.Instance!;

    public HudLayoutTests()
    {
        new SceneObject("Levels").Add<KrBalancingManager>();
        Frames(5);
        Hud.EnableController(true);
        Hud.missionPlate.SetActive(true);
        KrUIHUDController.HelpActive = true;
        Frames(2);
    }

    public override void Dispose()
    {
        KrUICanvasScaler.UIScaleFactor = 0;
        CanvasPictures.SetScreen(1280, 720);
        Mouse.MoveTo(Vector2.Zero);
        base.Dispose();
    }

    [Theory]
    [InlineData(KrMachineState.Drive, KrMachineDriveType.Track, Tracks | InputElement.Slider_Vertical)]
    [InlineData(KrMachineState.Drive, KrMachineDriveType.Track, Tracks | InputElement.Slider_Vertical | InputElement.Thumbstick_Right)]
    [InlineData(KrMachineState.Drive, KrMachineDriveType.Wheel, Wheels | InputElement.Slider_Vertical)]
    [InlineData(KrMachineState.Drive, KrMachineDriveType.Wheel, Wheels | InputElement.Thumbstick_Right)]
    [InlineData(KrMachineState.Function1, KrMachineDriveType.Track, Sticks)]
    [InlineData(KrMachineState.Function1, KrMachineDriveType.Wheel, Sticks | InputElement.Slider_Vertical)]
    public void No_panel_and_no_control_covers_the_work_in_any_size_of_the_interface(KrMachineState state, KrMachineDriveType drive,
        InputElement controls)
    {
        var layout = new KrUIVirtualInputContainer(drive, KrMachineState.Drive | KrMachineState.Function1);
        layout.AddInputElement(state, controls, IconType.None);
        Hud.SetupControls(state, layout);
        if (state == KrMachineState.Function1)
        {
            Hud.SetupSpecialActionButton(setActive: true, setEnabled: true, KrMachineCategory.Hook);
            Hud.SetupHorizontalSlider(setActive: true, setEnabled: true);
        }
        KrUIWindowController.ShowOverlayWindow("Push the hill back");
        for (int size = 0; size <= 10; size++)
        {
            KrUICanvasScaler.UIScaleFactor = size;
            Frames(40);
            Rect free = FreePart();
            float height = (size <= 4 ? 0.62f : 0.48f) * Display.Height;
            Assert.True(free.Width > 0.26f * Display.Width && free.Height > height, $"size {size}: only {free} is free");
            Assert.InRange(Display.Width / 2, free.X + 0.1f * Display.Width, free.XMax - 0.1f * Display.Width);
            foreach (Graphic graphic in Seen()) Assert.False(Overlap(graphic.UiRect.OnScreen, free), $"size {size}: {graphic.Object.Path}");
        }
    }

    /// <summary>In a small window the HUD keeps a size that can be read, and a long hint lay over it.</summary>
    [Theory, InlineData(1920, 1080), InlineData(1024, 576), InlineData(800, 600)]
    public void A_hint_leaves_the_panels_free_in_any_window(int width, int height)
    {
        CanvasPictures.SetScreen(width, height);
        Frames(3);
        KrUIWindowController.ShowOverlayWindow("Your machine for this is in the garage: Asphalt paver Pelgar F60. Take it out");
        CheckHint();
        CanvasPictures.SetScreen(width * 4 / 5, height * 4 / 5); // while it stands there
        CheckHint();
    }

    private static void CheckHint()
    {
        Frames(40);
        Rect hint = KrUIWindowController.Instance.overlayWindow.OverView!.Value;
        foreach (UiRect panel in Array.FindAll(Hud.Panels, Hud.IsSeen)) Assert.False(Overlap(panel.OnScreen, hint), panel.Object.Path);
    }

    /// <summary>New work lay below the dashboard and then below the list of keys, and no arrow pointed there.</summary>
    [Fact]
    public void What_lies_below_a_panel_counts_as_unseen()
    {
        Camera camera = new SceneObject("eye").Add<Camera>();
        Rect free = FreePart();
        Assert.True(WaySign.Shows(camera, Behind(free)));
        Assert.False(WaySign.Shows(camera, camera.Transform.Position - camera.Transform.Forward));
        UiRect keys = Hud.GetInChildren<HudHelp>()!.UiRect;
        Assert.True(Hud.IsSeen(keys));
        UiRect[] seen = [keys, .. Array.FindAll(Hud.Panels, Hud.IsSeen)];
        foreach (UiRect panel in seen) Assert.False(WaySign.Shows(camera, Behind(panel.OnScreen)), panel.Object.Path);

        Vector3 Behind(Rect part) => camera.ViewRay(part.Center / Display.Size).At(10);
    }

    private static Rect FreePart()
    {
        HudLayout layout = Hud.Object.Get<HudLayout>()!;
        float scale = Display.Height / layout.UiRect.Size.Y;
        Rect free = layout.FreePart;
        return new(free.X * scale, free.Y * scale, free.Width * scale, free.Height * scale);
    }

    /// <summary>All of the HUD but names that show while the mouse rests on something and what the minimap cuts off; and hints.</summary>
    private static IEnumerable<Graphic> Seen() => Hud.Object.GetAllInChildren<Graphic>()
        .Where(static g => g is not HudName && g.Object.GetInParents<Mask>() is null)
        .Concat(KrUIWindowController.Instance.overlayWindow.Object.GetAllInChildren<Graphic>());

    private static bool Overlap(Rect a, Rect b) => a.X < b.XMax - 1 && b.X < a.XMax - 1 && a.Y < b.YMax - 1 && b.Y < a.YMax - 1;

    [Fact]
    public void Every_key_on_the_screen_answers_a_click()
    {
        var digger = new KrUIVirtualInputContainer(KrMachineDriveType.Wheel, KrMachineState.Function1);
        digger.AddInputElement(KrMachineState.Function1, Sticks | InputElement.Slider_Vertical, IconType.Swing_Left_Right);
        Hud.SetupControls(KrMachineState.Function1, digger);
        KrUIHUDController.AddHelpItem(KrUIHUDHelpController.HelpType.LocationMenu, KrText.Homebase, KrMenuControllerButtons.A);
        Frames(3);
        KeyCap[] keys = [.. Hud.Object.GetAllInChildren<KeyCap>()
            .Where(static cap => cap.Key != KeyCode.None && !KeyCap.IsMouseButton(cap.Key))];
        Assert.InRange(keys.Length, 12, 40);
        foreach (KeyCap key in keys)
        {
            SceneObject? met = EventSystem.TopObjectAt(key.UiRect.OnScreen.Center);
            Assert.True(Dispatch.HandlerOf<IPointerDownHook>(met) != null, $"{key.Object.Path} is dead");
        }
        Press(keys.Single(static cap => cap.Key == KrInputManager.KeyPlaceMenu).UiRect.OnScreen.Center, KrInputManager.KeyPlaceMenu);
    }

    /// <summary>"Push the arm out: W" is held as the key would be. Beside the key one turns the view, as everywhere.</summary>
    [Fact]
    public void A_key_in_a_hint_can_be_held_with_the_mouse()
    {
        KrUIWindowController.ShowOverlayWindow(KrUIText.ReplaceIconTag("Push the arm out: {KEY.LeftUp}"));
        Pass(0.6f);
        KrUIText words = KrUIWindowController.Instance.overlayWindow.GetInChildren<NoticePlate>()!.Label;
        Rect place = words.UiRect.OnScreen;
        Assert.NotEqual(words.Object, EventSystem.TopObjectAt(place.Center));
        Press(new(place.XMax - 10, place.Center.Y), KeyCode.W);
    }

    [Fact]
    public void The_button_that_does_the_same_as_a_key_in_a_hint_is_framed()
    {
        KrUIWindowController.ShowOverlayWindow(KrText.Hint_wakeArm);
        Pass(0.6f);
        KrUIButton button = KrUIHUDController.Instance!.buttonSwitchState;
        Assert.True(button.Attention.IsPingPongActive);
        KrUIWindowController.CloseOverlayWindow();
        Pass(0.6f);
        Assert.False(button.Attention.IsPingPongActive);
    }

    private static void Press(Vector2 place, KeyCode expected)
    {
        Mouse.MoveTo(place);
        Frames(2);
        Buttons.Press(KeyCode.MouseLeft);
        Frames(3);
        Assert.True(Buttons.IsHeld(expected), $"{expected} is held");
        Buttons.Release(KeyCode.MouseLeft);
        Frames(3);
        Assert.False(Buttons.IsHeld(expected), $"{expected} is let go");
    }
}
