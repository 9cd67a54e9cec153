namespace Kr.UI;

/// <summary>A screen on which the gamepad's right stick turns what is shown.</summary>
public interface ITurningScreen
{
    /// <param name="push">From -1, left, to 1.</param>
    void Turn(float push);
}
