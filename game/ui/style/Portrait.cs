namespace Kr.UI;

/// <summary>The player's face on the company's colour, with level and experience beside it.</summary>
public sealed class Portrait : UiComponent
{
    private Image ground = null!;
    private Image face = null!;
    private Text level = null!;
    private Bar experience = null!;

    internal void Build(Kit kit)
    {
        Area place = kit.Area;
        Area picture = place.CutLeft(place.Height, 20);
        ground = kit.Plate(picture, Palette.Control);
        face = kit.Picture(null, picture, Kit.Corner);
        ground.IsPointerTarget = false;
        face.IsPointerTarget = false;
        level = kit.Label(place.CutTop(place.Height / 2), "", Lettering.Strong, Palette.Text);
        experience = kit.Bar(place with { Y = place.Y + 16, Height = 12 }, 0, Palette.Green);
        ShowFace(null, Palette.Control);
    }

    public void ShowFace(Sprite? picture, Color companyColor)
    {
        face.Sprite = picture;
        face.Color = picture is null ? Color.Clear : Color.White;
        ground.Color = companyColor;
    }

    /// <param name="progress">The way to the next level, from 0 to 1.</param>
    public void ShowLevel(string text, float progress)
    {
        level.Content = text;
        experience.Jump(progress);
    }
}
