/*
 * Checks when a collectible medal is picked by a click, found by driving near, or announced by a
 * message. Balls with trigger colliders are placed relative to the camera, so that z is the
 * distance into the picture. Medal makes a collectible out of such a ball, and Lorry is a bare
 * context menu that stands in the same line of sight. The tests call OnUpdate on a medal
 * themselves.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.UI;

namespace Game.Tests;

/// <summary>A driver comes by a medal.</summary>
public sealed class MedalSightTests : CameraFixture
{
    /// <summary>
    /// Has just what the picking needs: a collider, a priority and a menu type. It offers no
    /// entries and ignores events.
    /// </summary>
    private sealed class Lorry : KrBehaviour, IKrContextMenu
    {
        public int Priority => 10;

        public KrUIContextMenu.ContextMenuType MenuType => KrUIContextMenu.ContextMenuType.Machine;

        public string MenuName => "truck";

        public bool IsSelected { get; set; }

        public Collider[] ContextColliders => [Object.Get<Collider>()!];

        public List<KrUIContextMenu.KrUIContextMenuItem> GetContextItems() => [];

        public void FireEvent(KrUIContextMenu.ContextMenuFunction function) { }
    }

    public MedalSightTests()
    {
        // Only this layer is searched for menus, so Ball has to put its objects on it.
        KrLayerManager.Instance.contextMenuObjects = KrLayerManager.Mask(KrLayer.ContextMenuTrigger);
        Frames(20);
    }

    private static KrCollectibleItem Medal(Vector3 away)
    {
        SceneObject medal = Ball(away);
        var look = new SceneObject("look", medal);
        // The mesh is set while the component is added, before Init. Registering comes last and
        // makes the medal known to the search for menus.
        KrCollectibleItem item = medal.Add<KrCollectibleItem>(item => item.meshRef = look.Transform);
        item.Init();
        KrUIContextMenu.RegisterCollider(item);
        return item;
    }

    /// <summary>
    /// The offset is in the camera's own axes: z = 25 is 25 m ahead, z = -3 is behind it.
    /// </summary>
    private static SceneObject Ball(Vector3 away)
    {
        var ball = new SceneObject("ball") { Layer = (int)KrLayer.ContextMenuTrigger, Transform = { Position = Eye.ToWorldPoint(away) } };
        ball.Add<SphereCollider>(static shape => shape.IsTrigger = true);
        return ball;
    }

    [Theory]
    [InlineData(20, true)]
    [InlineData(40, false)]
    public void A_click_means_the_medal_that_hides_a_machine_and_not_the_one_behind_it(float away, bool isMedal)
    {
        // The lorry is 30 m away and both lie on the axis of view, so the middle of the display
        // hits both. The medal wins at 20 m and loses at 40 m, so distance decides.
        KrUIContextMenu.RegisterCollider(Ball(new(0, 0, 30)).Add<Lorry>());
        KrCollectibleItem medal = Medal(new(0, 0, away));
        Frames(2);
        Assert.Equal(isMedal, ReferenceEquals(medal, new LongPressMenus().GetContextMenuAtPosition(Display.Size / 2)));
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(15, false)]
    public void A_medal_is_had_by_driving_up_to_it(float metres, bool isFound)
    {
        KrCollectibleItem medal = Medal(default);
        // Only the distance from the machine counts here, so the medal is moved from the camera to
        // the machine's side: 4 m is near enough, 15 m is not.
        medal.Transform.Position = Machine.GetPosition() + new Vector3(metres, 0, 0);
        medal.OnUpdate();
        Assert.Equal(isFound, medal.IsBursting);
    }

    [Fact]
    public void Only_a_medal_in_the_picture_is_told_of()
    {
        int told = 0;
        // Counts message windows only, as other windows may be requested too. The event is static,
        // so the handler is taken off at the end.
        void Note(KrUIWindowData data) => told += data is KrUIMessageWindow.KrUIMessageWindowData ? 1 : 0;
        KrUIWindowController.Requested += Note;
        Medal(new(0, 0, -3)).OnUpdate();
        Assert.Equal(0, told);
        // The count goes on from the first medal, so 1 means that only the one in front of the
        // camera was told of.
        Medal(new(0, 0, 25)).OnUpdate();
        Assert.Equal(1, told);
        KrUIWindowController.Requested -= Note;
    }
}
