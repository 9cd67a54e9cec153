/*
 * Draws a waiting sign of two arcs, an outer ring and a smaller inner one, turned in opposite
 * directions. Create builds both rings hidden; StartAnimation shows them and registers for
 * updates, and StopAnimation undoes both. In between, OnUpdate advances one clock, from which sine
 * and cosine waves give the speed and the arc length of each ring.
 */
namespace Kr.UI;

/// <summary>Two rings that turn against each other while the player waits.</summary>
public sealed class KrLoadingCircleAnimation : KrBehaviour
{
    public Image innerCircle = null!, outerCircle = null!;
    public bool clockWise = true;

    /// <summary>Degrees a second.</summary>
    public float rotationSpeed = 600;

    /// <summary>The rings turn faster and slower between these factors.</summary>
    [Unused] public bool periodicSpeedRotation;
    public float minSpeedBoost = 0.5f, maxSpeedBoost = 1;

    /// <summary>The change of speed itself speeds up and slows down.</summary>
    [Unused] public bool speedTimeVariation;
    public float minRotationTimeFactor = 0.5f, maxRotationTimeFactor = 1;

    /// <summary>The rings grow and shrink, but never below this share.</summary>
    public bool animateFillState = true;
    public float minFillSize = 0.2f, quickness = 1;

    /// <summary>
    /// Seconds since the last start, the only input of the waves, so each start begins with the
    /// same arc lengths.
    /// </summary>
    private float time;

    public static KrLoadingCircleAnimation Create(Kit kit, float x, float y, float radius)
    {
        Kit group = kit.Group(Area.Around(x, y, radius), "Spinner");
        KrLoadingCircleAnimation made = group.Parent.Add<KrLoadingCircleAnimation>();
        made.outerCircle = Ring(radius, Palette.Text);
        made.innerCircle = Ring(radius * 0.66f, Palette.Yellow);
        made.Init();
        made.Object.SetActive(false);
        return made;

        Image Ring(float size, Color color)
        {
            Image ring = group.Icon(Sprite.Drawn("Ring", 100, 100, static pen => pen.Ring(50, 50, 50, 11, pen.Color)), x, y,
                size * 2, color);
            return ring;
        }
    }

    public override void Init()
    {
        foreach (Image circle in (Image[])[innerCircle, outerCircle])
        {
            circle.Kind = ImageKind.Filled;
            circle.FillMethod = FillMethod.Radial360;
        }
        time = 0;
    }

    public void StartAnimation()
    {
        time = 0;
        Object.SetActive(true);
        RegisterForUpdate(KrUIManager.Instance);
    }

    public void StopAnimation()
    {
        time = 0;
        UnregisterFromUpdate();
        Object.SetActive(false);
    }

    public override void OnUpdate()
    {
        time += Clock.UnscaledDelta;
        float pace = speedTimeVariation ? Swing(MathF.Sin(time), minRotationTimeFactor, maxRotationTimeFactor) : 1;
        // Unscaled time keeps the rings turning while the game's own time stands still: 600
        // degrees a second make 12 in a frame of 0.02 seconds.
        float step = (clockWise ? rotationSpeed : -rotationSpeed) * Clock.UnscaledDelta;
        Turn(outerCircle, step * Boost(MathF.Cos(pace * time)));
        Turn(innerCircle, -step * Boost(MathF.Sin(pace * time)));
        if (!animateFillState) return;
        // The two waves are a quarter period apart, so one arc has its middle length when the
        // other is at an end of its range. With a minFillSize of 0.2 both stay between 0.2 and
        // 0.8.
        innerCircle.FillAmount = Swing(MathF.Sin(quickness * time), minFillSize, 1 - minFillSize);
        outerCircle.FillAmount = Swing(MathF.Cos(quickness * time), minFillSize, 1 - minFillSize);
    }

    private float Boost(float wave) => periodicSpeedRotation ? Swing(wave, minSpeedBoost, maxSpeedBoost) : 1;

    /// <summary>
    /// Maps a wave from -1 to 1 onto low to high: 0 between 0.2 and 0.8 gives 0.2 + 0.5 * 0.6 =
    /// 0.5.
    /// </summary>
    private static float Swing(float wave, float low, float high) => low + (wave + 1) / 2 * (high - low);

    private static void Turn(Image circle, float degrees) => circle.UiRect.LocalRotation *= Engine.Turn.Euler(0, 0, degrees);
}
