using System.Numerics;

namespace Kr.Engine;

/// <summary>Lights the world along its object's forward axis. Of many lamps the nearest are shown.</summary>
public sealed class Lamp : Component
{
    internal static readonly List<Lamp> All = [];

    public Color Color { get; set; } = new(1, 0.92f, 0.8f);

    /// <summary>A head lamp has about 60, a flood light on a mast 900.</summary>
    public float Strength { get; set; } = 60;

    /// <summary>Metres that its light reaches. At 0 it lights nothing: only its glare is seen.</summary>
    public float Range { get; set; } = 40;

    /// <summary>Half the angle of its cone in degrees; 180 shines all round.</summary>
    public float Cone { get; set; } = 35;

    /// <summary>The nearest one or two of these throw shadows.</summary>
    public bool ThrowsShadows { get; set; }

    /// <summary>Size of the glare seen round the lamp in metres; 0 shows none.</summary>
    public float GlareSize { get; set; }

    protected internal override void OnEnable() => All.Add(this);

    protected internal override void OnDisable() => All.Remove(this);
}
