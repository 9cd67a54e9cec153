namespace Kr.VisualFx;

public partial class KrVisualFxSystem
{
    public SoundClip? fireworksExplosionDeep, fireworksExplosionSparkels;

    /// <summary>Between these two lie the colours of the stars.</summary>
    public Color fireworksBlueLight = Color.White, fireworksBlueDark = Color.White;
    public Color fireworksRedLight = Color.White, fireworksRedDark = Color.White;

    /// <summary>What the sun's light looks like while a rocket lights up the land.</summary>
    public Color flashColor = Color.White;

    private readonly Fireworks fireworks;

    /// <summary>One show at a time.</summary>
    /// <param name="more">Other places from which the same show rises.</param>
    public void DoFireWorks(Vector3 position, float duration, params Vector3[] more) => fireworks.Begin([position, .. more], duration);
}
