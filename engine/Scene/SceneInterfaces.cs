using System.Diagnostics.CodeAnalysis;

namespace Kr.Engine;

/// <summary>Tells living objects from destroyed ones where the operators of <see cref="EngineObject"/> don't help.</summary>
public static class SceneInterfaces
{
    /// <summary>Null in place of an object that was destroyed.</summary>
    [AliveOrNull] public static T? OrNull<T>(this T? thing) where T : EngineObject => thing == null ? null : thing;

    /// <summary>For variables whose type is an interface: false for null and for a component that was destroyed.</summary>
    public static bool IsAlive([NotNullWhen(true)] this object? thing) => thing is not (null or EngineObject { IsDestroyed: true });
}
