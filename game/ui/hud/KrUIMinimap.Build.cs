/*
 * Builds the round minimap and paints the other machines on it. The country picture and the
 * machine dots hang under a scaled pivot inside a round mask, so they move, grow and are cut off
 * together. Markers, the north sign and the player's arrow stand outside that window and keep
 * their size. The drawing calls PaintMachines to paint itself, and SetupLocations marks it as
 * changed when the dots may have moved.
 */
using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

public partial class KrUIMinimap
{
    /// <summary>At this scale a place on the rim is as far away as one that begins to slide in.</summary>
    private const float Radius = 150, Zoom = 1.4f;

    private readonly MinimapPicture picture = new();
    private Drawing machines = null!;
    private RawImage country = null!;

    /// <summary>Points where the machine does.</summary>
    private UiRect player = null!;

    internal static KrUIMinimap Build(Kit kit) => kit.Parent.Add<KrUIMinimap>(map => map.Build(kit.Parent, kit));

    private void Build(SceneObject place, Kit kit)
    {
        cGroup = kit.Fader;
        // Used for both x and y, so the kit's area must be square; otherwise the map would not be
        // centred in height.
        float middle = kit.Area.MiddleX;
        RoundPlate rim = kit.Place("Rim", Area.Around(middle, middle, Radius + 10)).Add<RoundPlate>();
        rim.Color = Palette.DarkGlass;
        buttonToggleMinimap = kit.In(rim, Area.Around(middle, middle, Radius + 10))
            .Pressable<KrUIButton>(kit.Plate(Area.Around(middle, middle, Radius), Color.Clear, Radius, "Touch"));
        // Keeps the map button out of the moves from control to control; it is still pressable.
        buttonToggleMinimap.Navigation = Navigation.None;

        SceneObject window = kit.Place("Window", Area.Around(middle, middle, Radius));
        window.Add<Mask>().Corner = Radius;
        rTransMapPivot = window.AddChild("Pivot").UiRect;
        // The scale is on the pivot, so whatever lies below it is measured in unscaled picture
        // units. A distance of 100 on the picture is seen as 140.
        rTransMapPivot.LocalScale = new(Zoom);
        RawImage image = country = rTransMapPivot.Object.AddChild<RawImage>("Country");
        image.IsPointerTarget = false;
        rTransMapImage = image.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(MinimapPicture.Width));
        // A child of the picture stretched over it, so the dots need only their place on the
        // picture and follow it when it is moved or turned.
        machines = image.Object.AddChild<Drawing>("Machines");
        machines.UiRect.Stretch();
        machines.Draw = PaintMachines;
        machines.IsPointerTarget = false;

        kit.Outline(Area.Around(middle, middle, Radius), Palette.Night, 4, Radius);
        // An area without size in the middle: markers are placed from the map's centre, and the
        // mask can't cut them off at the rim.
        itemRoot = kit.Place("Places", Area.Around(middle, middle, 0)).UiRect;
        // These two markers are made once and kept. They never enter the pool from which the
        // markers of locations come.
        activeConstructionSite = KrUIMinimapItem.Build(itemRoot.Object);
        activeConstructionSite.SetLook("x50_Navigation_Job", Palette.Green, Palette.Text);
        activeTarget = KrUIMinimapItem.Build(itemRoot.Object);
        activeTarget.SetLook("x50_Icons_World", Palette.Yellow, Palette.OnYellow);
        northRectTransfrom = BuildNorth(itemRoot.Object);
        const float Size = 50, Edge = 7;
        SceneObject arrow = kit.Place("Player", Area.Around(middle, middle, Size / 2));
        player = arrow.UiRect;
        Kit pointer = Kit.In(arrow);
        // The same arrow twice, dark at 50 and yellow at 36, leaves a dark edge of about 7 around
        // it.
        pointer.Icon("map_arrow", Size / 2, Size / 2, Size, Palette.Night);
        pointer.Icon("map_arrow", Size / 2, Size / 2, Size - 2 * Edge, Palette.Yellow);
    }

    private static UiRect BuildNorth(SceneObject root)
    {
        SceneObject place = root.AddChild("North");
        place.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(36));
        Kit kit = Kit.In(place);
        kit.Disc(18, 18, 17, Palette.Ground).IsPointerTarget = false;
        kit.Label(kit.Area, KrText.hud_North, Lettering.Strong, Palette.Yellow, TextAlign.Center);
        return place.UiRect;
    }

    /// <summary>The player's other machines, as dots on the picture.</summary>
    private void PaintMachines(Pen pen)
    {
        if (!KrMachineManager.Instance) return;
        foreach (KrMachine.MachineData entry in KrMachineManager.Instance.ActiveMachineData)
        {
            // The current machine is left out because the arrow stands for it. Entries without a
            // living instance have no position to paint.
            if (entry.machineInstance is not { } machine || !machine || machine == KrMachineManager.CurrentMachine) continue;
            Vector3 from = machine.GetPosition() - picture.Center;
            // Z is subtracted because y grows downwards on the screen. A machine 30 further in X
            // and 20 further in Z than the picture's centre is painted 30 to the right and 20
            // above the middle.
            float x = pen.Area.MiddleX + from.X, y = pen.Area.MiddleY - from.Z;
            // The dark disc comes first and the smaller yellow one over it, which leaves an edge
            // of 1.2 before scaling.
            pen.Disc(x, y, 4, Palette.Night);
            pen.Disc(x, y, 2.8f, Palette.Yellow);
        }
    }
}
