/*
 * Turns a position in the world into a marker's place on the round map. Build makes a hidden
 * marker; SetLocation, or targetPosition together with SetLook, tells what it stands for, and
 * SetActive shows it. Place must be called again whenever the player moves or turns, since the
 * marker doesn't follow by itself.
 */
namespace Kr.UI;

/// <summary>An icon on the minimap. Things outside the map are shown on its rim, in their direction.</summary>
public sealed class KrUIMinimapItem : KrBehaviour
{
    /// <summary>Distance of the rim from the map's middle.</summary>
    public const float Rim = 140;

    private const float Size = 54, Hidden = 20;

    public UiRect rTrans = null!;
    public Image spriteIcon = null!, plate = null!;
    public Vector3 targetPosition;

    internal static KrUIMinimapItem Build(SceneObject root)
    {
        SceneObject place = root.AddChild("Marker");
        place.UiRect.Pin(new(0.5f), new(0.5f), Vector2.Zero, new(Size));
        Kit kit = Kit.In(place);
        Image plate = kit.Disc(Size / 2, Size / 2, Size / 2, Palette.DarkGlass);
        plate.IsPointerTarget = false;
        Image icon = kit.Icon("x50_Icons_World", Size / 2, Size / 2, 32, Palette.Text);
        place.SetActive(false);
        return place.Add<KrUIMinimapItem>(i =>
        {
            i.rTrans = place.UiRect;
            i.plate = plate;
            i.spriteIcon = icon;
        });
    }

    public void SetActive(bool active) => Object.SetActive(active);

    public void SetLocation(KrLocation location)
    {
        targetPosition = location.center;
        (string icon, bool isHome) = location.type switch
        {
            KrLocationType.Homebase => ("x50_Navigation_Homebase", true),
            KrLocationType.GravelPlant => ("x50_Navigation_GravelPlant", false),
            KrLocationType.BuildingMerchant => ("x50_Navigation_BuildingMerchant", false),
            KrLocationType.VehicleTrader => ("x50_Navigation_VehicleTrader", false),
            KrLocationType.SteelFactory => ("x50_Navigation_SteelFactory", false),
            KrLocationType.Bank => ("x50_Navigation_Bank", false),
            KrLocationType.TutorialArea => ("x50_Navigation_TutorialCourse", false),
            _ => ("x50_Icons_World", false),
        };
        SetLook(icon, isHome ? Palette.Night : Palette.Blue, isHome ? Palette.Text : Palette.OnYellow);
    }

    /// <summary>
    /// Changes the look alone: targetPosition stays as it was, so whoever calls this directly has
    /// to set that too.
    /// </summary>
    internal void SetLook(string icon, Color back, Color front)
    {
        spriteIcon.Sprite = Icons.Find(icon);
        spriteIcon.Color = front;
        plate.Color = back;
    }

    /// <summary>Near things slide in from the rim towards the middle, upright; on the rim an icon's head points to its thing.</summary>
    public void Place(Vector3 player, float heading, float innerRadius)
    {
        Vector3 way = targetPosition - player;
        float direction = Turn.Difference(heading, MathF.Atan2(way.X, way.Z) * (180 / MathF.PI));
        // Both sides are squares, so a marker leaves the middle slowly. With an inner radius of
        // 100, a thing 50 metres away gives 0.25 and lies 35 units out; from 100 metres on it
        // stays at 140. The radius must not be zero.
        float nearness = KrUtil.Distance2dSqr(player, targetPosition) / (innerRadius * innerRadius);
        float distance = Rim * MathF.Min(1, nearness);
        rTrans.AnchoredPosition = OnRim(direction, distance);
        // On the rim the factor is exactly 1, so distance equals Rim and the comparison holds
        // without a tolerance.
        rTrans.LocalRotation = distance < Rim ? Quaternion.Identity : Turn.Euler(0, 0, -direction);
        // Scale 0 leaves the active state alone, so a later call can bring the marker back. 20 of
        // 140 is a seventh, reached at about 38 metres with an inner radius of 100.
        rTrans.LocalScale = new(distance < Hidden ? 0 : 1); // the player has arrived
    }

    /// <summary>A point so many degrees clockwise from up.</summary>
    internal static Vector2 OnRim(float degrees, float distance)
    {
        (float sin, float cos) = MathF.SinCos(degrees * (MathF.PI / 180));
        // Sine goes to x because the angle counts from up: 0 degrees gives (0, distance), 90 gives
        // (distance, 0), to the right.
        return new Vector2(sin, cos) * distance;
    }
}
