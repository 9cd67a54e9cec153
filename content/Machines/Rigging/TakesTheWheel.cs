namespace Kr.Content.Machines;

/// <summary>Where a driver has levers and a wheel, his left hand steers while the machine drives.</summary>
internal sealed class TakesTheWheel : Component, IFrameHook
{
    public SceneObject atWork = null!, atWheel = null!;

    protected override void OnEnable() => OnFrame();

    public void OnFrame()
    {
        bool drives = KrMachineManager.CurrentMachine is { } machine && machine.currentMachineState == KrMachineState.Drive;
        atWheel.SetActive(drives);
        atWork.SetActive(!drives);
    }
}
