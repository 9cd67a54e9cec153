namespace Kr;

/// <summary>How a machine drives in this frame, for whatever decides where the view from behind it looks.</summary>
/// <param name="Speed">km/h, negative backwards.</param>
/// <param name="Turned">Degrees in this frame.</param>
internal readonly record struct KrDriving(float Speed, float Seconds, float Turned)
{
    /// <summary>Km/h from which on it drives back or ahead.</summary>
    private const float ClearlyMoving = 1;

    public bool IsBack => Speed < -ClearlyMoving;

    /// <summary>Also while it turns on the spot.</summary>
    public bool Stands => MathF.Abs(Speed) <= ClearlyMoving;

    /// <summary>Driven ahead in this frame, negative backwards.</summary>
    public float Metres => Speed / 3.6f * Seconds;
}
