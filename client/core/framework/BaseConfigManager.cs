namespace Talcor.Core;

/// <summary>Every configuration that was loaded, in that order.</summary>
public static class BaseConfigManager
{
    static readonly List<IBaseConfig> configurations = [];

    public static IReadOnlyList<IBaseConfig> Configurations
    {
        get { lock (configurations) return [.. configurations]; }
    }

    public static IBaseConfig? GetConfiguration(string resourceName) =>
        Configurations.FirstOrDefault(config => config.ResourceName == resourceName);

    // Configurations of different kinds may be loaded on different threads at once.
    public static void AddConfiguration(IBaseConfig config)
    {
        lock (configurations)
            if (!configurations.Contains(config)) configurations.Add(config);
    }
}
