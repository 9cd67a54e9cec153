namespace Kr;

/// <summary>A short film that shows a location: from one place, or in a flight along a curve.</summary>
public partial class KrCameraBehaviour : KrBehaviour
{
    public enum Type { SplineAnimation = 0, HeroPosition = 1 }

    public Type behaviourType = Type.HeroPosition;

    /// <summary>Name of the text that is shown meanwhile; empty for none.</summary>
    public string discoveryLocaKey = "";

    /// <summary>The text stands at the top of the screen, not at the bottom.</summary>
    public bool infoBoxTop;

    /// <summary>False when the camera is not free; then the callback is never called.</summary>
    public bool StartCamera(Action? doneCallback) => false;

    public void StopCamera() { }
}
