namespace Kr.VisualFx;

/// <summary>How far and in which way a picture is blurred, by the number of texels that are mixed.</summary>
public enum BlurType
{
    None = 0, GaussianBlur3x3 = 1, GaussianBlur5x5 = 2, GaussianBlur9x9 = 3, GaussianBlur11x11 = 4, GaussianBlur13x13 = 5,
    MotionBlur7x7 = 6,
}
