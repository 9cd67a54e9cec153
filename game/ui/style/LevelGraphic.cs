namespace Kr.UI;

/// <summary>Shows how much there is of something. New values glide in.</summary>
public abstract class LevelGraphic : Graphic
{
    private Color track = Palette.Control;
    private float shown, value;

    /// <summary>The level, from 0 to 1.</summary>
    public float Value
    {
        get => value;
        set
        {
            value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (this.value == value) return;
            this.value = value;
            float from = shown;
            Motion.Start(this, Motion.Value, Ease.Out, t => Set(ref shown, float.Lerp(from, value, t)), key: "value");
        }
    }

    /// <summary>The ground on which the level is seen; clear for none.</summary>
    public Color Track { get => track; set => Set(ref track, value); }

    /// <summary>Where the level is on its way to the value.</summary>
    protected float Shown => shown;

    /// <summary>Sets the value without a motion.</summary>
    public void Jump(float to)
    {
        Motion.Stop(this, "value");
        value = Math.Clamp(to, 0, 1);
        Set(ref shown, value);
    }
}
