namespace Kr;

/// <summary>How a scripted move of the camera begins and ends.</summary>
public enum KrCameraMovementSmoothType
{
    Linear = 0,
    SmoothStep = 1,
    SmootherStep = 2,
    EaseInOutQuad = 3,
    EaseInOutCubic = 4,
    EaseInOutSine = 5,
    EaseOutSine = 6,
}
