namespace Kr.Content.World.TestTrack;

/// <summary>
/// What the land is at one place: its height, and how much grass, soil, gravel, asphalt and rock it shows. Wet darkens it (above 0.8 a
/// puddle stands there), Crop turns grass to ripe corn.
/// </summary>
public readonly record struct Spot(float Height, float Grass = 0, float Soil = 0, float Gravel = 0, float Asphalt = 0, float Rock = 0,
    float Wet = 0, float Crop = 0)
{
    public static Spot Mix(Spot a, Spot b, float t) =>
        new(float.Lerp(a.Height, b.Height, t), float.Lerp(a.Grass, b.Grass, t), float.Lerp(a.Soil, b.Soil, t),
            float.Lerp(a.Gravel, b.Gravel, t), float.Lerp(a.Asphalt, b.Asphalt, t), float.Lerp(a.Rock, b.Rock, t),
            float.Lerp(a.Wet, b.Wet, t), float.Lerp(a.Crop, b.Crop, t));

    /// <summary>
    /// The same with the tracks of lorries. No corn grows where they drive, so the ground shader takes its share there for their way.
    /// </summary>
    internal Spot DrivenOn(LorryTracks tracks) => this with
    {
        Crop = tracks switch { LorryTracks.AlongX => 0.95f, LorryTracks.AlongZ => 0.7f, _ => 0 },
    };

    /// <summary>Shares of the materials as the ground shader reads them from a vertex.</summary>
    internal Color32 Weights => new Color(Grass, Soil, Gravel, Asphalt);

    internal SurfaceVertex Surface =>
        new(SurfaceKind.Earth, Modelling.Form.Byte(Wet), Modelling.Form.Byte(Crop), Modelling.Form.Byte(Rock));
}
