using Engine;

namespace Brindlecove.App;

/// <summary>Runs the game without a window, by a script. Its files go to a folder of their own, so nobody's town is touched.</summary>
static class Headless
{
    /// <summary>0 when all went well, 1 when a step failed or the game reported an error.</summary>
    public static int Run(Options options)
    {
        var errors = 0;
        Log.Failed += (_, _) => errors++;
        var own = options.Data is null ? Directory.CreateTempSubdirectory("brindlecove-") : null;
        Folders.MoveTo(options.Data ?? own!.FullName);
        try
        {
            var (width, height) = options.Size ?? (1136, 640);
            Screen.Resize((int)(width * options.Scale), (int)(height * options.Scale));
            Robot.HasServer = options.Page is null;
            Start.Pass(KeptTime.Read() + TimeSpan.FromSeconds(options.Later));
            Start.Prepare();
            Start.Begin(options);
            Robot.Frames(2);
            Script.Run(options.Steps ?? []);
        }
        catch (RobotException error)
        {
            Console.Error.WriteLine(error.Message);
            errors++;
        }
        finally
        {
            Start.End();
            own?.Delete(recursive: true);
        }
        return errors == 0 ? 0 : 1;
    }
}
