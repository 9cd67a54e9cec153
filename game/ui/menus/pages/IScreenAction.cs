namespace Kr.UI;

/// <summary>A screen on which the gamepad's Y does something instead of explaining it.</summary>
public interface IScreenAction
{
    void Act();
}
