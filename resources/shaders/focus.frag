// In half the size: colours, and by how many pixels each point is out of focus.
#include "frame.glsl"

in vec2 uv;
out vec4 pixel;
uniform sampler2D _From;   // black
uniform sampler2D _Depth;  // black

void main() {
  vec2 size = vec2(textureSize(_From, 0));
  float blur = min(blurred(texture(_Depth, uv).r, uv.x, size.y), 14.0);
  // The wider a disc, the farther apart are the points that `blur` takes of it: here they grow as wide.
  vec2 aside = min(blur * 0.2, 2.0) / size;
  vec3 sum = vec3(0);
  for (int i = 0; i < 4; ++i)
    sum += min(texture(_From, uv + aside * vec2(i < 2 ? 1 : -1, i % 2 == 0 ? 1 : -1)).rgb, vec3(12.0));
  pixel = vec4(sum * 0.25, blur);
}
