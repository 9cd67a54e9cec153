namespace Kr.UI;

/// <summary>A screen on which the gamepad's right trigger does something.</summary>
public interface IScreenAction
{
    void Act();
}
