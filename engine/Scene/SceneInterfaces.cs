using System.Diagnostics.CodeAnalysis;

namespace Kr.Engine;

/// <summary>For variables whose type is an interface: the operators of <see cref="EngineObject"/> do not reach those.</summary>
public static class SceneInterfaces
{
    /// <summary>False for null and for a component that was destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] this object? thing) => thing is not (null or EngineObject { IsDestroyed: true });
}
