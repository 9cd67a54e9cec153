/*
 * Checks the highlighting that lets a player pick things nearby, and the one that shows parts in
 * the way. The constructor places four named things relative to the camera, each with a collider
 * and a menu registered under its name. Tests press buttons on a simulated gamepad with Tap or
 * Step, or call the effects system directly, and then read the selected name and the active flags.
 * Time matters: Frames and Pass must run before an input or an ending can show.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Persistence;
using Kr.UI;
using Kr.VisualFx;

namespace Game.Tests;

/// <summary>The player looks around for whatever has a menu.</summary>
public sealed class EffectsSightTests : CameraFixture
{
    /// <summary>
    /// Button numbers as Gamepads.Code takes them, together with the number of the pad.
    /// </summary>
    private const int A = 0, B = 1, Y = 3, LeftShoulder = 4, RightShoulder = 5;

    private readonly KrVisualFxSystem fx;
    private readonly int pad = Gamepads.Connect("pad");

    public EffectsSightTests()
    {
        fx = new SceneObject("fx").Add<KrVisualFxSystem>(static fx =>
        {
            fx.dayTimeCurve = Curve.Linear(0, 0, 1, 1);
            fx.highlightControl = fx.Object.Add<KrHighlightControl>();
            fx.componentHighlight = fx.Object.Add<KrMachineComponentHighlight>();
        });
        Frames(20);
        // Places are given as the camera sees them: sideways, up, ahead. Left and right lie about
        // 27 degrees off the middle, since 10 / 20 is the tangent, which gives a clear order from
        // left to right.
        Thing("left", new(-10, 0, 20));
        Thing("right", new(10, 0, 20));
        Thing("middle", new(0, 0, 30));
        Thing("far", new(0, 0, 90));
        Pass(0.5f);
        KrInputManager.Instance.SetActiveControllerSupport(true);
    }

    /// <summary>
    /// The profile slot and the pad are static state, so they are put back before the base class
    /// takes the world down.
    /// </summary>
    public override void Dispose()
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Undefined);
        Gamepads.Disconnect(pad);
        base.Dispose();
    }

    /// <summary>
    /// The least that can be picked: it has no menu items, and its name is that of its object, so
    /// tests can tell which one is selected.
    /// </summary>
    private sealed class Offer : KrBehaviour, IKrContextMenu
    {
        public KrUIContextMenu.ContextMenuType MenuType => KrUIContextMenu.ContextMenuType.Machine;

        public string MenuName => Object.Name;

        public bool IsSelected { get; set; }

        public Vector3 Position => Transform.Position;

        public Collider[] ContextColliders => [Object.Get<Collider>()!];

        public List<KrUIContextMenu.KrUIContextMenuItem> GetContextItems() => [];

        public void FireEvent(KrUIContextMenu.ContextMenuFunction function) { }

        protected override void OnDestroy()
        {
            // The register of menus is static and would otherwise keep this entry after its object
            // is gone.
            KrUIContextMenu.UnregisterCollider(this);
            base.OnDestroy();
        }
    }

    private static void Thing(string name, Vector3 away)
    {
        var thing = new SceneObject(name) { Transform = { Position = Eye.ToWorldPoint(away) } };
        // The collider comes before the registration, because ContextColliders reads it from the
        // object.
        thing.Add<SphereCollider>();
        KrUIContextMenu.RegisterCollider(thing.Add<Offer>());
    }

    /// <summary>
    /// Two frames down and two up let both the press and the release be noticed, and keep the tap
    /// much shorter than a hold.
    /// </summary>
    private void Tap(int button)
    {
        Buttons.Press(Gamepads.Code(pad, button));
        Frames(2);
        Buttons.Release(Gamepads.Code(pad, button));
        Frames(2);
    }

    private string Step(int button)
    {
        Tap(button);
        return fx.GetCurrentSelectedItemMenuName();
    }

    [Fact]
    public void The_gamepad_steps_through_what_is_near_from_left_to_right()
    {
        Tap(Y);
        Assert.True(fx.IsMeshHighlightActive);
        // The elements are evaluated in order, so each Step goes on from the last. From left,
        // three steps to the right give middle, right and, past the end, left again; one step back
        // wraps to right. The thing 90 m away does not take part.
        Assert.Equal("left", fx.GetCurrentSelectedItemMenuName());
        Assert.Equal(["middle", "right", "left", "right"],
            [Step(RightShoulder), Step(RightShoulder), Step(RightShoulder), Step(LeftShoulder)]);
        Pass(6); // stays as long as the player wants
        Assert.True(fx.IsMeshHighlightActive);
        Tap(B);
        Pass(0.3f);
        Assert.False(fx.IsMeshHighlightActive);
    }

    /// <summary>The place where the machine stands took A for its own as soon as it was held, and nothing opened.</summary>
    [Fact]
    public void Who_holds_the_button_a_little_longer_opens_what_he_has_chosen()
    {
        KrProfileManager.LoadProfileData();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        new SceneObject("UI").Add<KrUIManager>();
        Pass(1);
        KrUIManager.CloseStartMenu();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        KrUIManager.ShowHUD(true);
        // Gives the yard a machine, so that it is a real rival for the button.
        Machine.data.AddToLocation(Yard.uid);
        Tap(Y);
        // The surroundings must have the input before A is held, or the ring could have been
        // opened by something else.
        Assert.Equal(KrForeground.Surroundings, KrInputManager.Foreground);
        Buttons.Press(Gamepads.Code(pad, A));
        Pass(1);
        Buttons.Release(Gamepads.Code(pad, A));
        Frames(2);
        Assert.True(KrUIWindowController.IsRingOpen);
    }

    [Fact]
    public void Without_a_gamepad_it_ends_by_itself()
    {
        // The pad is still connected here. What differs is that the highlight starts by a direct
        // call instead of a button, and it ends between 3.9 and 4.4 seconds.
        fx.ActivateMeshHighlighting();
        Pass(3.9f);
        Assert.True(fx.IsMeshHighlightActive);
        Pass(0.5f);
        Assert.False(fx.IsMeshHighlightActive);
    }

    [Fact]
    public void Parts_in_the_way_are_shown_for_some_seconds_and_then_forgotten()
    {
        fx.ActivateComponentHighlighting();
        Assert.False(fx.IsComponentHighlightActive); // there is nothing to show
        fx.RegisterComponentHighlightMesh(new Mesh(), Matrix4x4.Identity, KrHighlightControl.HighlightColor.Red);
        fx.ActivateComponentHighlighting();
        Pass(3.9f);
        Assert.True(fx.IsComponentHighlightActive);
        Pass(0.5f);
        Assert.False(fx.IsComponentHighlightActive);
        // The end also empties the list, so the next activation does not show these parts again.
        Assert.False(fx.componentHighlight!.HasMeshes);
    }
}
