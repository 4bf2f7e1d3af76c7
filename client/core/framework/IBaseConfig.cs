/*
 * Lets BaseConfigManager keep configurations of different item types in one list.
 */
using System.Collections;

namespace Talcor.Core;

public interface IBaseConfig
{
    string ResourceName { get; }
    string RootKey { get; }
    IList? ConfigItems { get; }
    Dictionary<string, object?>? GetRaw();
}
