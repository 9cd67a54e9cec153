using Kr.Localization;

namespace Kr.UI;

// Parts of cards: locks, small pictures, what to show when there is nothing to show.
public readonly partial struct Kit
{
    /// <summary>Darkens a picture and puts a lock on it, for what the player cannot have yet.</summary>
    public Kit Locked(Area picture)
    {
        Kit shade = In(Plate(picture, Palette.Dimmed, name: "Locked"), picture);
        shade.Icon("x100_Icons_Lock", picture.MiddleX, picture.MiddleY, 76, Palette.Text);
        return shade;
    }

    /// <summary>The player's face with level and experience, as high as the place.</summary>
    public Portrait Portrait(Area at)
    {
        Portrait portrait = Place<Portrait>("Portrait", at);
        portrait.Build(In(portrait, at));
        return portrait;
    }

    /// <summary>One of several small pictures to choose from.</summary>
    public Button Thumbnail(Area at, Sprite? picture, Action? clicked = null)
    {
        Image plate = Plate(at, Palette.Control, name: "Thumbnail");
        In(plate, at).Picture(picture, at, Corner).IsPointerTarget = false;
        return Pressable(plate, clicked);
    }

    /// <summary>Fills the place of a list that is empty, and says how to fill it.</summary>
    public Kit EmptyNote(Area at, string icon, string text)
    {
        Kit note = Group(at, "Empty");
        note.Icon(icon, at.MiddleX, at.MiddleY - 70, 120, Palette.Edge);
        Area below = at.Center(MathF.Min(at.Width - 48, 760), 160) with { Y = at.MiddleY + 16 };
        note.Paragraph(below, text, Lettering.Body, Palette.SoftText, TextAlign.Center);
        return note;
    }

    /// <summary>The same with a text that follows the player's language.</summary>
    public Kit EmptyNote(Area at, string icon, KrText text)
    {
        Kit note = Group(at, "Empty");
        note.Icon(icon, at.MiddleX, at.MiddleY - 70, 120, Palette.Edge);
        Area below = at.Center(MathF.Min(at.Width - 48, 760), 160) with { Y = at.MiddleY + 16 };
        note.Paragraph<KrUIText>(below, "", Lettering.Body, Palette.SoftText, TextAlign.Center).SetLocaKey(text);
        return note;
    }

    /// <summary>A pin whose tip stands on a place of the map.</summary>
    public MapPin Pin(float x, float y, string icon, Color color, bool isTarget = false)
    {
        MapPin pin = Place<MapPin>("Pin", new(x - MapPin.Width / 2, y - MapPin.Height, MapPin.Width, MapPin.Height));
        pin.Icon = Icons.Find(icon);
        pin.Color = color;
        pin.IsTarget = isTarget;
        return pin;
    }
}
